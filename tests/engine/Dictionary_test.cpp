/*
 * Takes dictionaries from plist files and back again. Files are put into a temporary writable
 * folder, where `Dictionary::load` finds them by their bare name. Reading is lenient about values,
 * since a missing key or another type gives an empty result, but strict about the file: one that
 * can't be understood gives no dictionary at all.
 */
#include "engine/base/Dictionary.h"

#include <gtest/gtest.h>

#include "tests/support/WritableFolder.h"

using namespace eng;

TEST(Dictionary, ReadsAPlist) {
  const WritableFolder folder;
  folder.put("a.plist", R"(<?xml version="1.0" encoding="UTF-8"?>
<!DOCTYPE plist PUBLIC "-//Example//DTD PLIST 1.0//EN" "http://example.com/PropertyList-1.0.dtd">
<plist version="1.0"><dict>
  <key>name</key><string>A &amp; B</string>
  <key>7</key><integer>-12</integer>
  <key>scale</key><real>1.50</real>
  <key>on</key><true/>
  <key>empty</key><string></string>
  <key>list</key><array><string>x</string><dict><key>y</key><integer>3</integer></dict></array>
</dict></plist>)");
  const Dictionary* values = Dictionary::load("a.plist");
  ASSERT_NE(values, nullptr);
  EXPECT_EQ(values->count(), 6u);
  EXPECT_EQ(values->text("name"), "A & B");
  EXPECT_EQ(values->number("7"), -12);
  // A number as key means the same entry as its digits as text.
  EXPECT_NE(values->object(7), nullptr);
  // The text stays as it was written, with its last zero, and is turned into a number when asked
  // for.
  EXPECT_EQ(values->text("scale"), "1.50");
  EXPECT_EQ(values->decimal("scale"), 1.5f);
  EXPECT_EQ(values->number("on"), 1);
  EXPECT_TRUE(values->has("empty"));
  ASSERT_NE(values->array("list"), nullptr);
  EXPECT_EQ(values->array("list")->text(0), "x");
  EXPECT_EQ(dynamic_cast<Dictionary*>(values->array("list")->object(1))->number("y"), 3);
  // The list has two elements, so index 2 is past its end and gives null.
  EXPECT_EQ(values->array("list")->object(2), nullptr);

  EXPECT_EQ(values->object("none"), nullptr);
  EXPECT_EQ(values->text("list"), "");
  EXPECT_EQ(values->number("none"), 0);
  EXPECT_EQ(values->dictionary("name"), nullptr);
}

TEST(Dictionary, WhatItSavesReadsBack) {
  const WritableFolder folder;
  // Each of these can get lost in XML: spaces alone may be dropped, a parser turns a plain "\r\n"
  // into "\n", and "&#65;" would come back as "A" if its ampersand weren't escaped.
  const std::string texts[] = {"", " ", "\n\t", " a ", "<&>\"'", "a\r\nb", "\u57ce\u5899", "]]>", "&#65;"};
  Dictionary* values = Dictionary::create();
  Dictionary* inner = Dictionary::create();
  Array* list = Array::create();
  for (const std::string& text : texts) {
    // Every text serves as key and as value, as both have to be escaped, and the empty one is a
    // valid key too.
    inner->set(text, text);
    list->add(String::create(text));
  }
  values->set(5, inner);
  values->set("list", list);
  ASSERT_TRUE(values->save(folder.path() + "b.plist"));
  const Dictionary* read = Dictionary::load("b.plist");
  ASSERT_NE(read, nullptr);
  for (size_t i = 0; i < std::size(texts); ++i) {
    EXPECT_EQ(read->array("list")->text(i), texts[i]);
    EXPECT_TRUE(read->dictionary("5")->has(texts[i])) << texts[i];
    EXPECT_EQ(read->dictionary("5")->text(texts[i]), texts[i]);
  }

  // A plain `Object` has no form in a plist. The save must fail without harming the file written
  // before.
  values->set("thing", new Object());
  EXPECT_FALSE(values->save(folder.path() + "b.plist"));
  EXPECT_NE(Dictionary::load("b.plist"), nullptr) << "the former file stays";
}

TEST(Dictionary, ABrokenPlistIsOneLogLine) {
  const WritableFolder folder;
  // In turn: nothing, no XML, a file cut short, a key without value, a value without key, a root
  // that is no dictionary, and an unknown element.
  for (const char* content :
       {"", "no xml", "<plist><dict><key>a</key><string>x</str", "<plist><dict><key>a</key></dict></plist>",
        "<plist><dict><string>a</string><string>b</string></dict></plist>", "<plist><array/></plist>",
        "<plist><dict><key>a</key><thing/></dict></plist>"}) {
    folder.put("a.plist", content);
    testing::internal::CaptureStderr();
    EXPECT_EQ(Dictionary::load("a.plist"), nullptr) << content;
    const std::string logged = testing::internal::GetCapturedStderr();
    EXPECT_NE(logged.find("a.plist"), std::string::npos);
    // The first line break is the last character, so there is exactly one line. The check above
    // makes sure that something was logged.
    EXPECT_EQ(logged.find('\n'), logged.size() - 1) << logged;
  }
  EXPECT_EQ(Dictionary::load("missing.plist"), nullptr);
}
