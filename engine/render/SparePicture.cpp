#include "engine/render/SparePicture.h"
#include <vector>

namespace engine {

static std::vector<RenderTarget*> sparePictures;

SparePicture::SparePicture(const RenderTarget& like) {
    for (RenderTarget*& spare : sparePictures)
        if (spare->Width() == like.Width() && spare->Height() == like.Height() && spare->Format() == like.Format()) {
            picture = std::exchange(spare, sparePictures.back());
            sparePictures.pop_back();
            return;
        }
    picture = RenderTarget::Create(like.Width(), like.Height(), like.Format());
}

SparePicture::~SparePicture() {
    if (!picture) return;
    if (sparePictures.size() >= 4) {  // of a size that nobody asks for any more
        Destroy(sparePictures.front());
        sparePictures.erase(sparePictures.begin());
    }
    sparePictures.push_back(picture);
}

}
