#include "game/characters/rules/ZDEDraggableTransformer.h"
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/wearables/Previews.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/kit/Holders.h"
#include "game/kit/Objects.h"

static void PutInPose(ZDBehaviour* part, Vec2 position, float rotation, float scale) {
    if (!part) return;
    part->SetLocalPosition(position);
    part->SetLocalRotation(rotation);
    part->SetScale({scale, scale});
}

bool ZDEDraggableTransformer::DT_TransformModule::Matches(const ZDSocket& socket) const {
    if (!socket.HasTag(socketTag)) return false;
    if (!checkCharacterBodyType && !checkCharacterGender && !checkCharacterState) return true;
    Ref<ZDECharacterController> doll = socket.Owner().Above<ZDECharacterController>();
    return doll && (!checkCharacterBodyType || doll->bodyType == bodyType) &&
           (!checkCharacterGender || doll->gender == characterGender) &&
           (!checkCharacterState || doll->charState() == characterState);
}

void ZDEDraggableTransformer::Wake() { Fill(draggable); }

void ZDEDraggableTransformer::OnEnabled() {
    if (Ref<ZDSocket> socket = Kit::SocketOf(*this)) Apply(socket);
}

void ZDEDraggableTransformer::Start() {
    if (!draggable) return;
    draggable->OnOverSocketRecieve.Add(this, &ZDEDraggableTransformer::OnReceived);
    draggable->OnRemovedFromSocket.Add(this, &ZDEDraggableTransformer::OnRemoved);
    draggable->socketIgnoreInterogations.Add(this, &ZDEDraggableTransformer::IgnoreInterogation);
    ShowDefault();

    Ref<ZDSocket> socket = Kit::SocketOf(*this);
    if (Previews::IsPreview(Owner()) && Place().Parent()) socket = Place().Parent()->Owner().Get<ZDSocket>();
    if (socket) Apply(socket);
}

auto ZDEDraggableTransformer::CheckBeforeTransform(const ZDSocket* socket) const -> const DT_TransformModule* {
    if (transformators.empty())
        Kit::ReportSetUp("ZDEDraggableTrabsform needs at least one transformator set up on " + Owner().name, this);
    for (const DT_TransformModule& module : transformators)
        if (socket && module.Matches(*socket)) return &module;
    return nullptr;
}

bool ZDEDraggableTransformer::IgnoreInterogation(ZDSocket* socket) {
    const DT_TransformModule* module = CheckBeforeTransform(socket);
    return module && module->ignoreThisSocket;
}

void ZDEDraggableTransformer::Apply(ZDSocket* socket) {
    if (!Fill(draggable)) return;
    SetOriginals();
    ChangeTransform(CheckBeforeTransform(socket));
    Follow(Kit::OwnerOf<ZDECharacterController>(socket));
}

void ZDEDraggableTransformer::OnReceived(Object*, ZDSocket* socket) {
    if (draggable->HaveASocketParent()) Apply(socket);  // else an earlier listener has taken it out again
}

void ZDEDraggableTransformer::OnRemoved(Object*, ZDSocket*) {
    RestoreOriginals();
    ShowDefault();
    draggable->Physics()->UpdateDragCollider();
    draggable->Physics()->UpdateSupportCollider();  // a gift was unwrapped in the hand, and measured there
    Follow(nullptr);
}

void ZDEDraggableTransformer::Follow(ZDECharacterController* doll) {
    if (doll == character.Get()) return;
    if (character) character->OnStateChanged.Remove(this, &ZDEDraggableTransformer::CharacterStateChanged);
    character = doll;
    if (character) character->OnStateChanged.Add(this, &ZDEDraggableTransformer::CharacterStateChanged);
}

// Without a module for the new posture, the present pose stays.
void ZDEDraggableTransformer::CharacterStateChanged(CharState) {
    if (Ref<ZDSocket> socket = Kit::SocketOf(*this)) ChangeTransform(CheckBeforeTransform(socket));
}

// Only once in a socket: after a load, or when it is shown again, it is posed already.
void ZDEDraggableTransformer::SetOriginals() {
    if (std::exchange(hasOriginals, true)) return;
    oPosition = LocalPosition();
    oRotation = LocalRotation();
    oScale = Scale().x;
    if (Ref<ZDSprites> sprites = draggable->Sprites()) {
        oPosition2 = sprites->LocalPosition();
        oRotation2 = sprites->LocalRotation();
        oScale2 = sprites->Scale().x;
    }
}

void ZDEDraggableTransformer::RestoreOriginals() {
    if (!std::exchange(hasOriginals, false)) return;
    bool wasMoved = applyAsOverride && Place().Parent();
    PutInPose(this, wasMoved ? oPosition : LocalPosition(), oRotation, oScale);
    PutInPose(draggable->Sprites(), oPosition2, oRotation2, oScale2);
}

void ZDEDraggableTransformer::ChangeTransform(const DT_TransformModule* module) {
    if (!module) return;
    ZDBehaviour* part = applyAsOverride ? static_cast<ZDBehaviour*>(this) : draggable->Sprites().Get();
    PutInPose(part, module->position, module->rotation, module->scale);
    if (defaultGO && module->go) {
        Kit::Hide(defaultGO);
        Kit::Show(module->go);
    }
    draggable->Physics()->UpdateDragCollider();
}

void ZDEDraggableTransformer::ShowDefault() {
    for (const DT_TransformModule& module : transformators) Kit::Hide(module.go);
    Kit::Show(defaultGO);
}

void ZDEDraggableTransformer::DT_TransformModule::Describe(TypeBuilder<DT_TransformModule>& type) {
    using Self = DT_TransformModule;
    type.Name("Game", "Zandrel.Extensions.ZDEDraggableTransformer+DT_TransformModule");
    type.Field("checkCharacterBodyType", &Self::checkCharacterBodyType);
    type.Field("bodyType", &Self::bodyType);
    type.Field("checkCharacterGender", &Self::checkCharacterGender);
    type.Field("characterGender", &Self::characterGender);
    type.Field("checkCharacterState", &Self::checkCharacterState);
    type.Field("characterState", &Self::characterState);
    type.Field("socketTag", &Self::socketTag);
    type.Field("position", &Self::position);
    type.Field("rotation", &Self::rotation);
    type.Field("scale", &Self::scale);
    type.Field("flip", &Self::flip);
    type.Field("ignoreThisSocket", &Self::ignoreThisSocket);
    type.Field("go", &Self::go);
}
template struct Registered<ZDEDraggableTransformer::DT_TransformModule>;

void ZDEDraggableTransformer::Describe(TypeBuilder<ZDEDraggableTransformer>& type) {
    using Self = ZDEDraggableTransformer;
    type.Name("Game", "Zandrel.Extensions.ZDEDraggableTransformer");
    type.Base<ZDBehaviour>();
    type.Field("draggable", &Self::draggable);
    type.Field("applyAsOverride", &Self::applyAsOverride);
    type.Field("transformators", &Self::transformators);
    type.Field("oPosition", &Self::oPosition);
    type.Field("oPosition2", &Self::oPosition2);
    type.Field("oRotation", &Self::oRotation);
    type.Field("oRotation2", &Self::oRotation2);
    type.Field("oScale", &Self::oScale);
    type.Field("oScale2", &Self::oScale2);
    type.Field("hasOriginals", &Self::hasOriginals);
    type.Field("defaultGO", &Self::defaultGO);
    type.Method("Apply", &Self::Apply);
}
template struct Registered<ZDEDraggableTransformer>;
