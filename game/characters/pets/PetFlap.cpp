#include "game/characters/pets/PetFlap.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "game/characters/pets/ZDEPetController.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/shelf/BottomMenu.h"
#include "game/kit/Holders.h"

void PetFlap::Start() {
    Fill(socket);
    socket->OnReceivedObject.Add(this, &PetFlap::Received);
    ZDSharing::Instance().onBeforeSave.Add(this, &PetFlap::CallPetsBack);
    ZDSharing::Instance().onAfterSave.Add(this, &PetFlap::SendPetsAgain);
}

// One that was saved on the threshold stays there: the shelf must not open by itself after a load.
void PetFlap::Received(Object*, ZDDraggableObject* thing) {
    StopRoutines();
    Ref<ZDEPetController> pet = thing->Owner().Get<ZDEPetController>();
    if (pet && !socket->isRestoring) StartRoutine(YSlipThrough(pet));
}

Routine PetFlap::YSlipThrough(Ref<ZDEPetController> pet) {
    co_await Seconds(0.6f);
    while (pet && pet->DraggableObject()->IsPressed()) co_await NextFrame();
    if (!pet || Kit::SocketOf(*pet) != socket) co_return;
    socket->Remove(pet->DraggableObject());
    pet->VisibilityStatusChanged(false);
    sent.push_back(pet);
    OnSlippedThrough.Raise();

    BottomMenu& shelf = *BottomMenu::Instance();  // opened, so that the child sees where the pet has gone
    shelf.SetActiveMenuGroup(ZDEPetController::GetGroupString(pet->bodyType));
    shelf.ShowMenu();
}

void PetFlap::CallPetsBack() {
    constexpr float Spacing = 0.9f;
    std::erase_if(sent, [](const Ref<ZDEPetController>& pet) { return !pet || !pet->IsInMenu(); });
    Vec2 place = WorldPosition() + doormat;
    for (const Ref<ZDEPetController>& pet : sent) {
        pet->RestoreState(true);
        pet->ChangeToStanding();
        pet->SetWorldPosition(place);
        place.x -= Spacing;
        ZDDraggableObject& body = *pet->DraggableObject();
        if (Ref<ZDPlacementCollider> floor = body.Physics()->PlacementHit(0).surface) body.StandOn(*floor);
    }
}

void PetFlap::SendPetsAgain() {
    for (const Ref<ZDEPetController>& pet : sent)
        if (pet) pet->VisibilityStatusChanged(false);
}

void PetFlap::Describe(TypeBuilder<PetFlap>& type) {
    type.Name("Game", "PetFlap");
    type.Base<ZDBehaviour>();
    type.Field("doormat", &PetFlap::doormat);
    type.Event("OnSlippedThrough", &PetFlap::OnSlippedThrough);
}
template struct Registered<PetFlap>;
