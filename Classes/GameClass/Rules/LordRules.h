#pragma once

#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/LocalTable.h"
#include "GameClass/Rules/Equipment.h"

/// How the lord grows, for the game and the server alike. His attributes raise values of the city too.
namespace LordRules {

/// Those that equipment and gems raise.
constexpr int kAttributes[] = {Property::Attack, Property::Defence, Property::Intelligence, Property::Stamina,
                               Property::Command};

/// The one way in which an attribute changes, with all that goes with it. Other properties are left alone.
void addAttribute(PropertyMap& lord, PropertyMap& city, int attribute, double amount);

/// What each point of an attribute adds to another value, such as the troop cap.
float perPoint(int property);

/// The newcomer's truce doesn't outlast his growth.
constexpr int kTruceEndsAtLevel = 10;
/// Turns experience into levels and returns how many.
int gainLevels(PropertyMap& lord, PropertyMap& city);
/// What the lord's level and talent give to an attribute.
double baseValue(const PropertyMap& lord, int attribute);
/// Gives a lord without talent his first one, too.
void changeCamp(PropertyMap& lord, PropertyMap& city, int camp);

/// Gives free points to an attribute, named by its property of given points. False when there are too few.
bool givePoints(PropertyMap& lord, PropertyMap& city, int pointProperty, int count);
/// Frees the points given to one attribute, or to all: `Property::FreePoints`. Returns how many.
int takePointsBack(PropertyMap& lord, PropertyMap& city, int pointProperty);

bool canWear(const PropertyMap& lord, int equipmentID);
/// Puts a piece in the place of another. Either may be null.
void changeEquipment(PropertyMap& lord, PropertyMap& city, const Equipment* worn, const Equipment* replaced);

/// The peerage that the points give; what is above the highest one is lost.
void updatePeerage(PropertyMap& lord);

}  // namespace LordRules
