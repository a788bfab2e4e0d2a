#include "game/toys/tournament/ZDEArmory.h"
#include <cmath>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/toys/tournament/ZDEJoust.h"

namespace {
constexpr float LanceUpright = 90;
}

bool ZDEArmory::IsLanceAtDoll(const ZDSocket* socket) const {
    return itemType == ArmoryType::lance && socket && socket->Owner().Above<ZDECharacterController>();
}

// These two also set the tags, because after a load the hand lays the lance out anew by them.
void ZDEArmory::ChangeRotation(ZDSocket* socket) {
    if (!IsLanceAtDoll(socket)) return;
    if (const ZDSocketTag* riding = AimFor(*socket)) Place().SetAngles({0, 0, riding->rotate});
}

void ZDEArmory::ChangeRotationBack(ZDSocket* socket) {
    if (!IsLanceAtDoll(socket)) return;
    AimUpright();
    Place().SetAngles({0, 0, LanceUpright});
}

void ZDEArmory::OnOverSocketHold(Object*, ZDSocket* socket) {
    if (itemType != ArmoryType::lance) return;
    Ref<ZDECharacterController> doll = socket->Owner().Above<ZDECharacterController>();
    if (doll && doll->charState() == CharState::Sitting) AimFor(*socket);
    else AimUpright();
}

// Gives the draggable's tag for that hand the riding angle. None for any other socket.
const ZDSocketTag* ZDEArmory::AimFor(const ZDSocket& hand) {
    std::vector<ZDSocketTag>& tags = Draggable()->socketTags;
    bool isLeft = hand.HasTag(leftHand.socketTag);
    if (tags.size() < 2 || (!isLeft && !hand.HasTag(rightHand.socketTag))) return nullptr;
    ZDSocketTag& tag = tags[isLeft ? 0 : 1];
    tag.rotate = (isLeft ? leftHand : rightHand).rotate;
    if (Ref<ZDEJoust> joust = hand.Owner().Above<ZDEJoust>()) {  // forward, whichever horse it is
        float lowered = std::abs(tag.rotate - LanceUpright);
        tag.rotate = LanceUpright + (ZDUtilities::IsChildOf(hand, *joust->rightHorse) ? lowered : -lowered);
    }
    return &tag;
}

void ZDEArmory::AimUpright() {
    std::vector<ZDSocketTag>& tags = Draggable()->socketTags;
    if (tags.size() >= 2) tags[0].rotate = tags[1].rotate = LanceUpright;
}

void Describe(TypeBuilder<ZDEArmory::ArmoryType>& type) {
    using enum ZDEArmory::ArmoryType;
    type.Name("Game", "Zandrel.Extensions.ZDEArmory+ArmoryType");
    type.Choice("armor", armor);
    type.Choice("shield", shield);
    type.Choice("lance", lance);
}
template struct Registered<ZDEArmory::ArmoryType>;

void ZDEArmory::Describe(TypeBuilder<ZDEArmory>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEArmory");
    type.Base<ZDInteractive>();
    type.Field("itemType", &ZDEArmory::itemType);
    type.Field("leftHand", &ZDEArmory::leftHand);
    type.Field("rightHand", &ZDEArmory::rightHand);
}
template struct Registered<ZDEArmory>;
