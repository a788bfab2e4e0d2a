#include "engine/render/gl/SparePicture.h"
#include <algorithm>
#include <vector>

namespace engine {

struct SpareTarget {
    RenderTarget* picture;
    bool isTaken;
};

/// In the order in which they were made, so that a picture that is drawn again takes the same ones.
static std::vector<SpareTarget> spareTargets;

SparePicture::SparePicture(const RenderTarget& like) {
    auto spare = std::ranges::find_if(spareTargets, [&](const SpareTarget& spare) {
        return !spare.isTaken && spare.picture->Width() == like.Width() && spare.picture->Height() == like.Height() &&
               spare.picture->Format() == like.Format();
    });
    if (spare == spareTargets.end()) {
        auto unused = std::ranges::find(spareTargets, false, &SpareTarget::isTaken);
        if (spareTargets.size() >= 4 && unused != spareTargets.end()) {  // of a size that nobody asks for any more
            Destroy(unused->picture);
            spareTargets.erase(unused);
        }
        spareTargets.push_back({RenderTarget::Create(like.Width(), like.Height(), like.Format()), false});
        spare = spareTargets.end() - 1;
    }
    spare->isTaken = true;
    picture = spare->picture;
}

SparePicture::~SparePicture() {
    if (picture) std::ranges::find(spareTargets, picture, &SpareTarget::picture)->isTaken = false;
}

}
