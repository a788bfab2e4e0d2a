#include "game/household/cooking/ZDEToast.h"
#include <algorithm>
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/cooking/ZDEToaster.h"
#include "game/household/food/Eating.h"
#include "game/household/food/ZDEFoodItem.h"
#include "game/kit/Holders.h"
#include "game/kit/Lists.h"

void ZDEToast::Start() {
    Draggable()->OnDestroyEvent.Add(this, &ZDEToast::HandleLeavesPlay);
    Draggable()->socketIgnoreInterogations.Add(this, &ZDEToast::IsRefusedBy);
}

bool ZDEToast::CheckIfStage() const {
    Ref<ZDEFoodItem> food = Owner().Get<ZDEFoodItem>();
    return food && Kit::Count(food->foodSprites) == food->currentState + 1;
}

bool ZDEToast::IsRefusedBy(ZDSocket* socket) { return !CheckIfStage() && !Kit::IsOfType(socket, Eating::TrashCan); }

Ref<ZDEToaster> ZDEToast::ToasterOf(const ZDSocket& socket) const {
    return socket.socketTag == toastSocket.socketTag ? socket.Owner().Above<ZDEToaster>() : nullptr;
}

void ZDEToast::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (socket->isRestoring && !plainStates.empty()) return;  // it was toasted before the save
    if (IsRefusedBy(socket) && !socket->isRestoring) socket->Discard(Draggable());
    else if (Ref<ZDEToaster> toaster = ToasterOf(*socket)) toaster->StartAnimation();
}

void ZDEToast::OnOverSocketExit(Object*, ZDSocket* socket) {
    if (Ref<ZDEToaster> toaster = ToasterOf(*socket)) toaster->CancelAnimation();
}

void ZDEToast::SetLocked(bool locked) { lock = locked ? Kit::TapLock(Owner()) : Kit::TapLock(); }

void ZDEToast::ChangeSprites() {
    Ref<ZDEFoodItem> food = Owner().Get<ZDEFoodItem>();
    if (!food || toastedStates.empty()) return;
    if (plainStates.empty()) plainStates = food->foodSprites;
    std::copy_n(toastedStates.begin(), std::min(toastedStates.size(), food->foodSprites.size()),
                food->foodSprites.begin());
    food->foodSprite = toastedStates.front();
    food->UpdateSprite();
}

void ZDEToast::HandleLeavesPlay(Object*) {
    Ref<ZDEFoodItem> food = Owner().Get<ZDEFoodItem>();
    if (!food || plainStates.empty()) return;
    food->foodSprites = std::exchange(plainStates, {});
    food->foodSprite = food->foodSprites.front();
    food->UpdateSprite();
}

void ZDEToast::Describe(TypeBuilder<ZDEToast>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEToast");
    type.Base<ZDInteractive>();
    type.Field("toastedStates", &ZDEToast::toastedStates);
    type.Field("toastSocket", &ZDEToast::toastSocket);
    type.WorkedOut("canBetoasted", &ZDEToast::CheckIfStage);
    type.Field("plainStates", &ZDEToast::plainStates);
    type.Method("CheckIfStage", &ZDEToast::CheckIfStage);
    type.Method("ChangeSprites", &ZDEToast::ChangeSprites);
}
template struct Registered<ZDEToast>;
