#include "game/toys/gems/ZDEGemSocket.h"
#include <algorithm>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Blend.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/toys/gems/ZDEGemSize.h"

void ZDEGemSocket::Start() {
    SetAllChainsDisable();
    SetShadeState(false);
    PutDropAreaAt(0.01f);
    if (!Fill(socket)) return;
    socket->OnReceivedObject.Add(this, &ZDEGemSocket::HandleReceivedObject);
    socket->OnRemovedObject.Add(this, &ZDEGemSocket::HandleRemovedObject);
}

int ZDEGemSocket::activatedChain() const { return socket ? socket->Count() : 0; }
bool ZDEGemSocket::isFull() const { return !socket || socket->IsFull(); }

float ZDEGemSocket::CalculateOffset() const { return LengthOfFirst(socket->Count()); }

float ZDEGemSocket::LengthOfFirst(int gems) const {
    float length = 0;
    for (int i = 0; i < gems; ++i) {
        Ref<ZDDraggableObject> gem = socket->GetDraggableAtIndex(i);
        if (!gem) continue;
        if (gem->Owner().Get<ZDEGemSize>()) length += ZDEGemSize::GetSpriteHeight();
        else Log::Info(gem->Owner().name, this);
    }
    return length;
}

// ---- the look

void ZDEGemSocket::SetShadeCorrectPos(float spOffset) {
    for (const Ref<SpriteRenderer>& shade : {jewelShade, chainShade})
        if (shade) shade->Place().SetPosition({0, -(CalculateOffset() + spOffset), 0});
}

void ZDEGemSocket::SetShadeState(bool active) {
    for (const Ref<SpriteRenderer>& shade : {jewelShade, chainShade})
        if (shade) shade->Owner().SetActive(active);
}

void ZDEGemSocket::SetCorrectSprite(Sprite* sprite) {
    if (jewelShade) jewelShade->sprite = sprite;
}

void ZDEGemSocket::SetAllChainsDisable() { ShowLinks(0); }

void ZDEGemSocket::ShowLinks(int count) {
    for (int i = 0; i < Kit::Count(chainsList); ++i) Kit::Enable(Kit::At(chainsList, i), i < count);
}

void ZDEGemSocket::PutDropAreaAt(float y) {
    std::vector<Ref<BoxCollider>> areas;
    Owner().AllOn(areas);
    if (areas.empty()) return;
    areas[0]->SetOffset({areas[0]->Offset().x, y});
    // A second one covers the chain itself: a gem that was lifted is hung up again where it was, though the others have
    // closed the gap.
    if (areas.size() < 2) return;
    areas[1]->SetSize({areas[1]->Size().x, std::max(-y, 0.01f)});
    areas[1]->SetOffset({areas[1]->Offset().x, y / 2});
}

// ---- hanging and taking

void ZDEGemSocket::ToggleBoxCollider(bool state) {
    gemLocks.clear();
    if (state) return;
    for (const Ref<ZDDraggableObject>& gem : socket->DraggablesList())
        if (Ref<BoxCollider> box = gem ? gem->Owner().Get<BoxCollider>() : nullptr) gemLocks.push_back(box->Lock());
}

void ZDEGemSocket::HandleReceivedObject(Object*, ZDDraggableObject* draggable) {
    draggable->Place().SetPosition({0, -LengthOfFirst(socket->Count() - 1), 0});
    ShowLinks(socket->Count());
    PutDropAreaAt(-CalculateOffset());
    SizeGems();
    // One that comes back from the well gets the size of the place only after this.
    if (Owner().IsActiveInHierarchy()) StartRoutine(SizeGemsLater());
}

void ZDEGemSocket::SizeGems() {
    Vec3 scale = Place().WorldScale();
    for (const Ref<ZDDraggableObject>& gem : socket->DraggablesList())
        if (gem) gem->Place().SetScale({1 / scale.x, 1 / scale.y, 1});
}

Routine ZDEGemSocket::SizeGemsLater() {
    co_await EndOfFrame();
    SizeGems();
}

void ZDEGemSocket::HandleRemovedObject(Object*, ZDDraggableObject*) {
    ShowLinks(socket->Count());
    PutDropAreaAt(-CalculateOffset());
    StopRoutines();
    StartRoutine(YMOVE());
}

Routine ZDEGemSocket::YMOVE() {
    ToggleBoxCollider(false);
    for (int i = 0; i < socket->Count(); ++i) {
        Ref<ZDDraggableObject> gem = socket->GetDraggableAtIndex(i);
        const Vec2 target{0, -LengthOfFirst(i)};
        const Vec2 from = gem ? gem->LocalPosition() : target;
        if ((target - from).Length() < 0.001f) continue;
        for (float t : Kit::Blend(0.2f)) {
            if (gem) gem->SetLocalPosition(Kit::Mix(from, target, 0.5f + t / 2));  // it jumps the first half
            co_await NextFrame();
        }
    }
    ToggleBoxCollider(true);
}

void ZDEGemSocket::Describe(TypeBuilder<ZDEGemSocket>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEGemSocket");
    type.Base<ZDBehaviour>();
    type.Field("chainsList", &ZDEGemSocket::chainsList);
    type.WorkedOut("activatedChain", &ZDEGemSocket::activatedChain);
    type.Field("jewelShade", &ZDEGemSocket::jewelShade);
    type.Field("chainShade", &ZDEGemSocket::chainShade);
}
template struct Registered<ZDEGemSocket>;
