#include "game/characters/rules/ZDEAllowCharacter.h"
#include "engine/core/TypeBuilder.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"

void ZDEAllowCharacter::Start() {
    if (Fill(socket)) socket->draggableIgnoreInterogations.Add(this, &ZDEAllowCharacter::IgnoreDraggable);
    if (Fill(draggable)) draggable->socketIgnoreInterogations.Add(this, &ZDEAllowCharacter::IgnoreSocket);
}

bool ZDEAllowCharacter::IgnoreDraggable(ZDDraggableObject* thing, Vec2) {
    bool isOverfull = socket && !socket->AcceptMultipleObjects() && socket->Count() > socket->maxAcceptedItems;
    return isOverfull || IgnoreCharacter(thing->Owner().Get<ZDECharacterController>());
}

bool ZDEAllowCharacter::IgnoreSocket(ZDSocket* region) {
    return IgnoreCharacter(region->Owner().Above<ZDECharacterController>());
}

bool ZDEAllowCharacter::IgnoreCharacter(const ZDECharacterController* doll) const {
    if (!doll) return false;
    auto allows = [&](bool male, bool female) {
        return (male && doll->gender == CharacterGender::Male) || (female && doll->gender == CharacterGender::Female);
    };
    switch (doll->bodyType) {
    case CharacterBodyType::Adult: return !allows(adultMale, adultFemale);
    case CharacterBodyType::Teenager: return !allows(teenMale, teenFemale);
    case CharacterBodyType::Child: return !allows(kidMale, kidFemale);
    case CharacterBodyType::Baby: return !baby;
    }
    return true;
}

void ZDEAllowCharacter::Describe(TypeBuilder<ZDEAllowCharacter>& type) {
    using Self = ZDEAllowCharacter;
    type.Name("Game", "Zandrel.Extensions.ZDEAllowCharacter");
    type.Base<ZDBehaviour>();
    type.Field("adultMale", &Self::adultMale);
    type.Field("adultFemale", &Self::adultFemale);
    type.Field("teenMale", &Self::teenMale);
    type.Field("teenFemale", &Self::teenFemale);
    type.Field("kidMale", &Self::kidMale);
    type.Field("kidFemale", &Self::kidFemale);
    type.Field("baby", &Self::baby);
}
template struct Registered<ZDEAllowCharacter>;
