#include "engine/render/order/TreeOrder.h"
#include <algorithm>
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"

namespace engine {

static int DepthInTree(const Transform* place) {
    int depth = 0;
    while ((place = place->Parent())) ++depth;
    return depth;
}

long RankOfScene(const Scene* scene) { return std::ranges::find(Scenes::Loaded(), scene) - Scenes::Loaded().begin(); }

bool ComesBefore(const SceneObject& first, const SceneObject& second) {
    const Transform *a = &first.Place(), *b = &second.Place();
    int depthA = DepthInTree(a), depthB = DepthInTree(b);
    bool isDeeper = depthA > depthB;  // decides when one stands below the other
    for (; depthA > depthB; --depthA) a = a->Parent();
    for (; depthB > depthA; --depthB) b = b->Parent();
    if (a == b) return !isDeeper && &first != &second;
    while (a->Parent() != b->Parent()) {
        a = a->Parent();
        b = b->Parent();
    }
    if (!a->Parent() && a->Owner().InScene() != b->Owner().InScene())
        return RankOfScene(a->Owner().InScene()) < RankOfScene(b->Owner().InScene());
    return a->Index() < b->Index();
}

}
