#pragma once
#include <string>
#include "game/core/Engine.h"

/// What else a `ContentName` may be the name of.
namespace GameName {
bool Room(const SceneObject& object, const std::string& name);
bool GiftSound(const SceneObject& object, const std::string& name);  // in the table of the sound manager
bool SocketType(const SceneObject& object, const std::string& tag);  // of a socket or hover region
}
