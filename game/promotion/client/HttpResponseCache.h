#pragma once
#include <string>
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

/// Small documents that are asked for at every start. The last answer is kept with its ETag, so that a server can
/// say "not modified" instead of sending it again. Nothing is ever answered without asking the server.
namespace HttpResponseCache {
/// The body. Throws `WebError` for every status but success.
Task<std::string> GetAsync(std::string url, std::string rootFolder);
}
