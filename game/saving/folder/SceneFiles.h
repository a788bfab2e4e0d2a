#pragma once
#include "game/core/Engine.h"

class ShareFolder;

/// A scene's own state in the share folder: a file for each room, and one for all static savers.
namespace SceneFiles {

void SaveGameState(ShareFolder& folder);  // the rooms
/// At the start: all rooms, up to today's content. One without a sound file keeps what it has.
void LoadGameState(ShareFolder& folder);
/// After a pause: the rooms that ask for it, because other games may have changed them.
void LoadForcedRooms(ShareFolder& folder);

void SaveStatics(ShareFolder& folder);
void LoadStatics(ShareFolder& folder);

/// Binds the references that go by identifier, then runs the first steps of what was restored: sockets take hold
/// of what lies in them. Where others `mayComeLater` in the same load, who refers to them waits.
void StartRestored(bool mayComeLater = false);

}
