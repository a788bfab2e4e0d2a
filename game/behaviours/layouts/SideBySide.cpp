#include "game/behaviours/layouts/SideBySide.h"
#include <algorithm>
#include <functional>
#include <vector>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/resting/RightPlace.h"
#include "game/core/resting/RollingAside.h"
#include "game/core/shelf/BottomMenu.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/Rectangle.h"
#include "game/core/utilities/ZDUtilities.h"

void SideBySide::Start() {
    if (!Fill(socket)) return;
    socket->OnReceivedObject.Add(this, &SideBySide::MakeRoom);
    socket->OnRemovedObject.Add(this, &SideBySide::Sort);
}

void SideBySide::Sort(Object*, ZDDraggableObject*) {
    auto size = [](const Ref<ZDDraggableObject>& thing) {
        if (RightPlace::IsLiving(*thing) && !BottomMenu::IsDoll(thing->Owner())) return 0.f;  // no toy hides a face
        const Rectangle picture = ZDUtilities::CalculateBoundsFromRenderers(*thing);
        return picture.width * picture.height;
    };
    std::vector<Ref<ZDDraggableObject>> things = socket->DraggablesList();
    std::ranges::stable_sort(things, std::greater(), size);
    for (int order = 0; const Ref<ZDDraggableObject>& thing : things) thing->SetSortingOrder(++order);
}

void SideBySide::MakeRoom(Object* sender, ZDDraggableObject* thing) {
    Sort(sender, thing);
    if (socket->isRestoring || !socket->Holds(thing)) return;
    thing->SetWorldPositionX(thing->WorldPositionX() + RollingAside::WayFor(*thing).value_or(0));
}

void SideBySide::Describe(TypeBuilder<SideBySide>& type) {
    type.Name("Game", "SideBySide");
    type.Base<ZDBehaviour>();
}
template struct Registered<SideBySide>;
