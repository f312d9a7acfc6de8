/*
 * Keeps one army's march as a state, the beginning of the present leg and its length. Remaining
 * time is reckoned from the clock on request, not counted down. Update moves on by at most one leg
 * per call, while fighting and being home last until something else sets the state.
 */
#include "GameClass/Rules/BattleInfo.h"

#include <algorithm>

#include "GameClass/Rules/GameTime.h"

BattleInfo::BattleInfo(int type, int other, int seconds, GameDate begin, int state)
    : type_(type >= BattleMonster && type <= BattleSupport ? type : BattlePlunder),
      other_(other),
      left_(seconds) {
  SetBeginTime(state, begin);
}

int BattleInfo::elapsed() const {
  constexpr time_t kMost = 1'000'000'000;  // a damaged date may lie in any year
  return int(std::clamp((gameTime() - begin_).time(), -kMost, kMost));
}

int BattleInfo::GetChangedLeftTime() const {
  return std::max(left_ - elapsed(), 0);
}

void BattleInfo::SetBeginTime(int state, const GameDate& begin) {
  // What this game doesn't know lasts until the server's next word.
  state_ = state >= BattleGoing && state <= BattleStationed ? state : BattleFighting;
  begin_ = begin;
  if (state == BattleStationed) left_ = kStationed;
}

void BattleInfo::SetRecallLeftTime() {
  // begin_ stays, so the length covers both ways: recalled after 300 seconds, the leg has 600 in
  // all and 300 left. The limit in elapsed keeps the doubled value within an int.
  left_ = 2 * elapsed();
}

void BattleInfo::TurnBack() {
  if (state_ == BattleReturning) return;  // as it does already
  if (state_ == BattleGoing) {
    state_ = BattleReturning;
    SetRecallLeftTime();
  } else {
    SetBeginTime(BattleReturning, gameTime());
    ResetLeftTime();
  }
}

void BattleInfo::Update() {
  if (elapsed() < left_) return;
  // The next leg starts when this one ended, not when Update noticed, so a late call doesn't
  // lengthen the march.
  const GameDate end = begin_ + GameDate(left_);
  if (state_ == BattleGoing) {
    if (type_ == BattleSupport) {
      SetBeginTime(BattleStationed, end);
    } else {
      state_ = BattleFighting;
    }
  } else if (state_ == BattleReturning) {
    state_ = BattleHome;
  } else if (state_ == BattleStationed) {
    SetBeginTime(BattleReturning, end);
    ResetLeftTime();
  }
}
