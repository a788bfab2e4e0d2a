#include "game/household/fire/ZDEFireBox.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Body.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/EdgeCollider.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Blend.h"
#include "game/kit/Colors.h"
#include "game/kit/FlipBook.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

void ZDEFireBox::Start() {
    for (const Ref<SceneObject>& shard : glassShards) Kit::Hide(shard);
    Kit::FlipBook glass(windowsStates);
    curr = Kit::Limited(curr, glass.Count());
    if (canBreak) glass.Show(curr);
    else glass.HideAll();
}

void ZDEFireBox::OnPointerDown(Object*, Vec2) {
    if (!canBreak) return;
    if (curr <= 2) Kit::PlaySoundAt(*this, curr < 2 ? tapSound : breakSound);
    ChangeWindowState();
}

void ZDEFireBox::ChangeWindowState() {
    if (!canBreak) return;
    Kit::FlipBook glass(windowsStates);
    if (curr + 1 < glass.Count()) glass.Show(++curr);
    else Break();
}

void ZDEFireBox::Break() {
    if (Ref<ZDDraggableObject> inside = socket ? socket->Owner().Below<ZDDraggableObject>(Inactive::Include) : nullptr)
        Kit::Enable(inside->Owner().Get<BoxCollider>());
    Kit::Enable(Owner().Get<BoxCollider>(), false);
    canBreak = false;
    Kit::FlipBook(windowsStates).HideAll();
    for (const Ref<SceneObject>& shard : glassShards) {
        Kit::Show(shard);
        if (Ref<ZDDraggableObject> falling = shard ? shard->Get<ZDDraggableObject>() : nullptr) falling->BeginDrop();
    }
    if (socket) socket->SetActive(true);
    Kit::Enable(selfCollider);
    CallLater(&ZDEFireBox::FadeAway, 2);
}

void ZDEFireBox::FadeAway() { StartRoutine(YFade()); }

Routine ZDEFireBox::YFade() {
    for (float t : Kit::Blend(1)) {
        for (const Ref<SceneObject>& shard : glassShards) Kit::SetAlpha(shard, 1 - t);
        co_await NextFrame();
    }
}

void ZDEFireBox::Simulate() {
    Log::Info("imnver called", this);
    for (const Ref<SceneObject>& shard : glassShards)
        if (Ref<Body> body = shard ? shard->Get<Body>() : nullptr) body->SetSimulated(true);
}

void ZDEFireBox::Describe(TypeBuilder<ZDEFireBox>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEFireBox");
    type.Base<ZDInteractive>();
    type.Field("tapSound", &ZDEFireBox::tapSound);
    type.Field("breakSound", &ZDEFireBox::breakSound);
    type.Field("selfCollider", &ZDEFireBox::selfCollider);
    type.Field("socket", &ZDEFireBox::socket);
    type.Field("windowsStates", &ZDEFireBox::windowsStates);
    type.Field("glassShards", &ZDEFireBox::glassShards);
    type.Field("canBreak", &ZDEFireBox::canBreak);
    type.Field("curr", &ZDEFireBox::curr);
    type.Method("ChangeWindowState", &ZDEFireBox::ChangeWindowState);
    type.Method("FadeAway", &ZDEFireBox::FadeAway);
    type.Method("Simulate", &ZDEFireBox::Simulate);
}
template struct Registered<ZDEFireBox>;
