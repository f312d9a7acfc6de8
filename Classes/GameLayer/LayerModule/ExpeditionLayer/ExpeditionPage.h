#pragma once

/// A page of the expedition window, which tells it when anything has changed.
class ExpeditionPage {
 public:
  virtual void refresh() = 0;

 protected:
  ~ExpeditionPage() = default;
};
