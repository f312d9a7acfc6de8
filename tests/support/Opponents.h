#pragma once

/// A change of the server's world that leaves only people in it, so that nobody disturbs a test.
inline constexpr char kNoOpponents[] = R"({"players": null, "alliances": null})";
