// What begins on a shelf lies there as if a finger had put it down: nothing falls before it is touched. Only in a shut
// drawer things may begin higher, to look over its front.
#include <cmath>
#include <iomanip>
#include <sstream>
#include "engine/content/ContentCheck.h"
#include "engine/core/math/Box.h"
#include "engine/physics/EdgeCollider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Stages.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"

namespace {
constexpr float Visible = 0.1f;

const bool isRestChecked = ContentCheck::Add<ZDPlacementCollider>([](ZDPlacementCollider& shelf, ContentCheck& check) {
    Ref<EdgeCollider> edge = shelf.Owner().Get<EdgeCollider>();
    if (!edge || !shelf.Owner().IsActiveInHierarchy()) return;
    for (Transform* child : shelf.Place().Children()) {
        Ref<ZDPhysics> thing = child->Owner().Get<ZDPhysics>();
        if (!thing || !thing->SupportCollider()) continue;
        float gap = thing->Foot() - edge->Bounds().Max().y;
        if (gap <= Visible) continue;
        std::ostringstream mistake;
        mistake << child->Owner().name << " begins " << std::setprecision(2) << gap << " above " << shelf.Owner().name;
        check.Report(child->Owner(), "", mistake.str());
    }
});

// A shelf, a hand or a finger takes a thing at the size 1, whatever the last one had done to it. Only what is made for
// the finger, and never lies anywhere, may have a size of its own. Some stages are shrunk to fit one picture.
const bool isSizeChecked = ContentCheck::Add<ZDDraggableObject>([](ZDDraggableObject& thing, ContentCheck& check) {
    constexpr float Rounding = 0.001f;
    const Vec3 size = thing.Place().WorldScale();
    const bool isOne = std::abs(std::abs(size.x) - 1) < Rounding && std::abs(std::abs(size.y) - 1) < Rounding;
    if (thing.Place().Parent() && !isOne && Stages::Folder().empty())
        check.Report(thing.Owner(), "scale", "it loses this size as soon as it is carried: scale its picture");
});
}
