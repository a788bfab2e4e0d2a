#include "game/fairy/toys/ZDCFairyKidWindowBlock.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/SceneObject.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

void ZDCFairyKidWindowBlock::OnPointerDown(Object*, Vec2) {
    Kit::PlaySoundAt(*this, isOn ? sound2 : sound1);
    SetOpen(!isOn);
}

void ZDCFairyKidWindowBlock::SetOpen(bool open) {
    isOn = open;
    if (lizardSocket) Kit::Enable(lizardSocket->Get<BoxCollider>(), open);
    Kit::Show(openLook, open);
    Kit::Show(shutLook, !open);
}

void ZDCFairyKidWindowBlock::Describe(TypeBuilder<ZDCFairyKidWindowBlock>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyKidWindowBlock");
    type.Base<ZDInteractive>();
    type.Field("sound1", &ZDCFairyKidWindowBlock::sound1);
    type.Field("sound2", &ZDCFairyKidWindowBlock::sound2);
    type.Field("lizardSocket", &ZDCFairyKidWindowBlock::lizardSocket);
    type.Field("isOn", &ZDCFairyKidWindowBlock::isOn);
    type.Field("openLook", &ZDCFairyKidWindowBlock::openLook);
    type.Field("shutLook", &ZDCFairyKidWindowBlock::shutLook);
}
template struct Registered<ZDCFairyKidWindowBlock>;
