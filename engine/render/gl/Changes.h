#pragma once
#include <vector>
#include "engine/render/fwd.h"
#include "engine/render/gl/DrawQueue.h"
#include "engine/render/gl/PixelBoxes.h"

namespace engine {

/// Where a picture differs from the last one, in each target that is drawn into on the way.
class Changes {
public:
    using Orders = std::vector<DrawQueue::Order>;

    /// False where that is not sure or not worth the trouble: then everything is to be drawn.
    bool Find(const Orders& orders, const Orders& last);
    const PixelBoxes& In(const RenderTarget& target) const;

private:
    struct Drawn {
        const RenderTarget* target;
        PixelBox cleared;  // before anything else was drawn there
        PixelBoxes changes;
    };

    std::vector<Drawn> targets;
    std::vector<unsigned> readTextures;  // so far

    Drawn* Begin(const DrawQueue::Order& order);
    void Compare(const DrawQueue::Order& order, const DrawQueue::Order& last, int64_t tooMany, PixelBoxes& changes);
};

}
