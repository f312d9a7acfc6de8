#pragma once

namespace server {

extern const struct Feature kTutorial;

}  // namespace server
