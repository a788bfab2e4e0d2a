// What begins on a shelf lies there as if a finger had put it down: nothing falls before it is touched. Only in a shut
// drawer things may begin higher, to look over its front.
#include <iomanip>
#include <sstream>
#include "engine/content/ContentCheck.h"
#include "engine/core/math/Box.h"
#include "engine/physics/EdgeCollider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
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
}
