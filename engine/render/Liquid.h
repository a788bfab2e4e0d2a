#pragma once

namespace engine {

/// Shows only the part of a sprite that lies below a level surface, however the sprite is tilted.
struct Liquid {
    float level = 0;      // 0 to 1, between the lowest and the highest point of the sprite
    float roundness = 0;  // height of the surface, seen as an ellipse, in hundredths of its width;
                          // below 0 only its front half shows
};

}
