#include "game/characters/care/ZDEHairColor.h"
#include <algorithm>
#include <cctype>
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Colors.h"
#include "game/kit/Effects.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

static const ContentName<ZDEHairColor> HairRoller("hair_roller", NameOf::PartOfObject);

namespace {

// The curl around a hair roller is the second child of its first child. Other things have none.
Ref<SpriteRenderer> CurlOfRoller(SceneObject& thing) {
    std::string name = thing.name;
    std::ranges::transform(name, name.begin(), [](unsigned char c) { return static_cast<char>(std::tolower(c)); });
    if (name.find(HairRoller) == std::string::npos) return nullptr;
    Transform* look = Kit::At(thing.Place().Children(), 0);
    Transform* curl = look ? Kit::At(look->Children(), 1) : nullptr;
    return curl ? curl->Owner().Get<SpriteRenderer>() : nullptr;
}

}

void ZDEHairColor::OnOverSocketHold(Object*, ZDSocket* socket) {
    if (socket->socketTag == myTag && lingering.IsEnough(*Draggable(), *socket)) Dye(*socket);
}

void ZDEHairColor::Dye(ZDSocket& head) {
    charController = head.Owner().Above<ZDECharacterController>();
    if (!charController) return;
    CharacterVisualData& looks = charController->visualData;
    if (!looks.hairRenderer || Kit::IsSameColor(looks.hairRenderer->color, TargetColor())) return;

    CreateParticleSystem(head);
    PlaySound();
    looks.isHairColorChanged = !removeColor;
    charController->DyeHair(TargetColor());
    if (charController->socketData.wig) DyeCurlsIn(*charController->socketData.wig);
}

void ZDEHairColor::OnDestroyed() {
    ZDInteractive::OnDestroyed();
    if (createdPs) Destroy(createdPs);
}

Color ZDEHairColor::TargetColor() const { return removeColor ? charController->visualData.originalHairColor : myColor; }

void ZDEHairColor::DyeCurlsIn(const ZDSocket& wigSocket) {
    for (const Ref<ZDDraggableObject>& worn : wigSocket.DraggablesList())
        if (Ref<SpriteRenderer> curl = worn ? CurlOfRoller(worn->Owner()) : nullptr) curl->color = TargetColor();
}

void ZDEHairColor::CreateParticleSystem(ZDSocket& socket) {
    if (!ps) return;
    createdPs = &Copy(*ps, socket.WorldPosition3(), Vec3{}, &socket.Owner());
    SetColor();
    Kit::NeverSave(createdPs);
    Ref<ParticleSystem> system = createdPs->Get<ParticleSystem>();
    if (system) system->Play();
    DestroyCreatedPs(createdPs, system ? system->duration : 0);
}

void ZDEHairColor::SetColor() { Kit::TintEffects(createdPs, TargetColor()); }

void ZDEHairColor::PlaySound() { Kit::PlaySound(effectSound); }

// Not a routine, which would leave the copy on the doll when the dye is put away meanwhile.
void ZDEHairColor::DestroyCreatedPs(SceneObject* copy, float delay) { DestroyAfter(copy, delay); }

void ZDEHairColor::Describe(TypeBuilder<ZDEHairColor>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEHairColor");
    type.Base<ZDInteractive>();
    type.Field("myTag", &ZDEHairColor::myTag);
    type.Field("myColor", &ZDEHairColor::myColor);
    type.Field("ps", &ZDEHairColor::ps);
    type.Field("effectSound", &ZDEHairColor::effectSound);
    type.Field("removeColor", &ZDEHairColor::removeColor);
}
template struct Registered<ZDEHairColor>;
