#include "game/characters/rules/ZDEPlaceInSocket.h"
#include <algorithm>
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/characters/wearables/Previews.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSimpleSensitiveTarget.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/kit/Colors.h"
#include "game/kit/Objects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDEPlaceInSocket::Start() { ZDSharing::Instance().onBeforeSave.Add(this, &ZDEPlaceInSocket::HandleBeforeSave); }

void ZDEPlaceInSocket::OnPointerDown(Object*, Vec2) {
    Ref<ZDIdentifier> identifier = ZDUtilities::GetIdentifier(*this);
    if (!identifier) return;
    std::vector<Ref<ZDSimpleSensitiveTarget>> targets;
    for (const Ref<ZDSocket>& region : ZDUtilities::FindAllComponentsOfType<ZDSocket>(false)) {
        if (!region->Owner().IsActiveInHierarchy() || !region->HasTag(socket.socketTag)) continue;
        region->Owner().AllBelow(targets);
        auto own = std::ranges::find_if(targets, [&](const auto& each) { return each->ID.ObjectID == identifier->ID; });
        if (own != targets.end()) ShowCopy(*region, **own);
    }
}

void ZDEPlaceInSocket::ShowCopy(ZDSocket& region, const ZDSimpleSensitiveTarget& target) {
    ZDDraggableObject& copy = Previews::Make(*Draggable(), region.Place());
    Kit::SetAlpha(&copy.Owner(), 0.5f);
    Kit::EachBelow<ZDEInstantiateParticleSystem>(&copy.Owner(), Inactive::Include,
                                                 [](Component& effect) { Destroy(&effect.Owner()); });
    copy.Sprites()->Place().SetAngles(target.Place().Angles());
    copy.Place().SetPosition(target.Place().Position());
    copy.Place().SetScale(target.Place().Scale());
    destroyGoGP.push_back(&copy.Owner());
}

void ZDEPlaceInSocket::OnPointerUp(Object*, Vec2) { DestroyCopies(); }
void ZDEPlaceInSocket::OnDisabled() { DestroyCopies(); }
void ZDEPlaceInSocket::HandleBeforeSave() { DestroyCopies(); }

void ZDEPlaceInSocket::DestroyCopies() {
    for (const Ref<SceneObject>& copy : std::exchange(destroyGoGP, {})) Destroy(copy);
}

void ZDEPlaceInSocket::Describe(TypeBuilder<ZDEPlaceInSocket>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEPlaceInSocket");
    type.Base<ZDInteractive>();
    type.Field("socket", &ZDEPlaceInSocket::socket);
}
template struct Registered<ZDEPlaceInSocket>;
