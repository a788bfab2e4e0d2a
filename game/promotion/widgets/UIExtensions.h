#pragma once
#include "engine/core/math/Vec2.h"
#include "game/core/Engine.h"

namespace UIExtensions {

/// As large as fits into its parent in the texture's proportions, less the share `padding`. Answers the new size.
Vec2 SizeToParent(TexturePicture& image, float padding = 0);
bool WorldSpaceOverlaps(const UIRectangle& overlapping, const UIRectangle& overlapped);  // a shared edge is too little

/// For a picture that owns what it shows: destroys the texture that it had.
void ReplaceTexture(TexturePicture* image, Texture* texture);
inline void ReleaseTexture(TexturePicture* image) { ReplaceTexture(image, nullptr); }

}
