#include "game/fairy/meadow/ZDCWaterFillTree.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/drinks/ZDECup.h"
#include "game/household/drinks/ZDEWaterSpriteController.h"
#include "game/kit/Effects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCWaterFillTree::Start() {
    ZDSharing::Instance().onAfterLoad.Add(this, &ZDCWaterFillTree::ZDSharing_OnAfterLoad);
    ZDSharing_OnAfterLoad();
}

void ZDCWaterFillTree::ZDSharing_OnAfterLoad() {
    socket = rSocket.GetTarget<ZDSocket>();
    if (!socket) return;
    socket->OnReceivedObject.AddOnce(this, &ZDCWaterFillTree::Socket_OnReceivedObject);
    socket->OnRemovedObject.AddOnce(this, &ZDCWaterFillTree::Socket_OnRemovedObject);
    if (socket->Count() > 0) Socket_OnReceivedObject(socket, socket->FirstChild());  // it was saved half full
}

void ZDCWaterFillTree::Socket_OnReceivedObject(Object*, ZDDraggableObject*) {
    Ref<ZDECup> cup = socket->Owner().Below<ZDECup>();
    if (fillingRoutine || !cup || cup->IsFilled()) return;
    cup->color = fillColor;
    if (auto liquid = cup->Owner().Below<ZDEWaterSpriteController>(Inactive::Include)) liquid->SetColor(fillColor);
    fillingRoutine = StartRoutine(FillCup(cup));
}

Routine ZDCWaterFillTree::FillCup(Ref<ZDECup> tempCup) {
    ac.Play(*this, sound);
    Kit::PlayEffect(topPPos);
    co_await Seconds(1);
    Kit::PlayEffect(botPPos);
    co_await Seconds(2);
    while (tempCup && !tempCup->IsFilled()) {
        tempCup->Fill(0.05f);
        co_await Seconds(0.15f);
    }
    Kit::StopEffect(topPPos);
    co_await Seconds(1);
    Kit::StopEffect(botPPos);
    fillingRoutine = {};
}

void ZDCWaterFillTree::Socket_OnRemovedObject(Object*, ZDDraggableObject*) {
    StopRoutine(std::exchange(fillingRoutine, {}));
    Kit::StopEffect(topPPos);
    Kit::StopEffect(botPPos);
    ac.Stop();
}

void ZDCWaterFillTree::Describe(TypeBuilder<ZDCWaterFillTree>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCWaterFillTree");
    type.Base<ZDInteractive>();
    type.Field("rSocket", &ZDCWaterFillTree::rSocket);
    type.Field("fillColor", &ZDCWaterFillTree::fillColor);
    type.Field("topPPos", &ZDCWaterFillTree::topPPos);
    type.Field("botPPos", &ZDCWaterFillTree::botPPos);
    type.Field("sound", &ZDCWaterFillTree::sound);
}
template struct Registered<ZDCWaterFillTree>;
