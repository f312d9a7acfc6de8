#pragma once

#include <map>
#include <string>
#include <tuple>

#include "GameClass/DefineModule/BaseControl.h"
#include "engine/base/Callback.h"

/// An announcement of an event; the times as texts to be shown.
struct Campaign {
  std::string title, content, start, end;

  bool isUnlimited() const { return start == "0000-00-00 00:00:00"; }
  bool operator==(const Campaign&) const = default;
};

/// Fetches the announcements from the web host.
class CampaignControl : public BaseControl {
 public:
  /// By their names, "a0", "a1" and so on: "a10" comes after "a9".
  struct ByNumber {
    bool operator()(const std::string& a, const std::string& b) const {
      return std::tuple(a.size(), a) < std::tuple(b.size(), b);
    }
  };
  using Campaigns = std::map<std::string, Campaign, ByNumber>;

  static constexpr int kModuleID = ModuleID::Campaign;
  CampaignControl() : BaseControl(kModuleID) {}

  /// A failure is told to the player, and `done` isn't called.
  void RequestCampaignList(eng::Callback<> done = {});
  const Campaigns& getCampaignList() const { return campaigns_; }

 private:
  void RequestCampaignListSuccess(const std::string& body);

  Campaigns campaigns_;
};
