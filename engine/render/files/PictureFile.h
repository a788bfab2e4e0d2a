#pragma once
#include <string>
#include "engine/render/files/Png.h"

/// Picture files that are unpacked beside the game, by a few workers, in the order asked. Any thread may call.
namespace engine::PictureFile {

void ReadAhead(const std::string& path);
void Forget(const std::string& path);  // what was read ahead
bool IsAhead(const std::string& path);

/// Does the work itself if no worker has begun. Throws std::runtime_error for a damaged file.
Png::Pixels Take(const std::string& path);
int TakenLate();  // how often that had to unpack or to wait, since the start

}
