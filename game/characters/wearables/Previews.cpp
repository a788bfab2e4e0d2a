#include "game/characters/wearables/Previews.h"
#include <utility>
#include "engine/physics/Collider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/piles/ZDEStackable.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sharing/ZDShareItem.h"
#include "game/core/sockets/ZDSensitiveTargetBase.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Maths.h"
#include "game/kit/Objects.h"

namespace Previews {
namespace {
constexpr std::string_view CopyMark = "(Clone)", PreviewMark = "(Preview)";
}

ZDDraggableObject& MakeDouble(const ZDDraggableObject& item, Transform& parent) {
    SceneObject& copy = Copy(item.Owner(), &parent.Owner());
    Kit::NeverSave(&copy);
    DestroyNow(copy.Get<ZDShareItem>());
    DestroyNow(copy.Get<ZDIdentifier>());
    copy.Place().SetPosition({});
    copy.Place().SetAngles({});

    ZDDraggableObject& draggable = *copy.Get<ZDDraggableObject>();
    draggable.Sprites()->SetScale({1, 1});
    draggable.Sprites()->SetLocalRotation(draggable.defaultRotation);
    return draggable;
}

ZDDraggableObject& Make(const ZDDraggableObject& item, Transform& parent) {
    ZDDraggableObject& preview = MakeDouble(item, parent);
    std::string& name = preview.Owner().name;
    for (size_t at = name.find(CopyMark); at != name.npos; at = name.find(CopyMark))
        name.replace(at, CopyMark.size(), PreviewMark);
    preview.SetColliders(false);
    Kit::Enable(preview.Owner().Get<ZDEStackable>(), false);  // it would take the wearer's size from it again
    return preview;
}

bool IsPreview(const SceneObject& object) { return object.name.find(PreviewMark) != std::string::npos; }

Transform& PlaceIn(ZDSocket& socket, const ZDDraggableObject& item) {
    const HoveringData* hover = socket.GetHoverData(&item);
    return hover && hover->activeTarget ? hover->activeTarget->Place() : socket.Place();
}

Renderers HideOccupant(const ZDSocket& socket) {
    Ref<ZDDraggableObject> occupant = socket.FirstChild();
    if (!occupant) return {};
    Renderers hidden = AllRenderers(occupant->Owner());
    for (const Ref<SpriteRenderer>& renderer : hidden) renderer->SetEnabled(false);
    return hidden;
}

bool OccupantHasLeft(const Renderers& hidden) {
    if (hidden.empty() || !hidden.front()) return false;
    Ref<ZDDraggableObject> occupant = hidden.front()->Owner().Above<ZDDraggableObject>();
    return !occupant || !occupant->HaveASocketParent();
}

void Show(Renderers& hidden) {
    for (const Ref<SpriteRenderer>& renderer : std::exchange(hidden, {}))
        if (renderer) renderer->SetEnabled(true);
}

Renderers AllRenderers(const SceneObject& object) {
    Renderers all;
    object.AllBelow(all, Inactive::Include);
    return all;
}

Routine Fade(Component&, Renderers renderers, float alpha, float perSecond) {
    for (bool arrived = renderers.empty(); !arrived;) {
        arrived = true;
        for (const Ref<SpriteRenderer>& renderer : renderers) {
            if (!renderer) continue;
            renderer->color.a = Kit::MoveTowards(renderer->color.a, alpha, perSecond * Clock::FrameTime);
            arrived = arrived && renderer->color.a == alpha;
        }
        co_await NextFrame();
    }
}

}
