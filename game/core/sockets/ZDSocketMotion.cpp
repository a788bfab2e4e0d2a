#include <algorithm>
#include <cmath>
#include "engine/core/Clock.h"
#include "engine/core/math/Box.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDTurn.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/world/ZDGameManager.h"

Routine ZDSocket::YEnter(Ref<ZDDraggableObject> item, Vec2 position, ZDSocketTag tagData, bool playSound) {
    ColliderLock outOfReach;  // no finger while it moves, but a save made meanwhile must not keep it so
    if (Ref<engine::Collider> pick = item->Physics()->DraggableCollider()) outOfReach = pick->Lock();
    float step = Clock::FrameTime * AnimSpeed;

    if (UpAnimation) {
        Vec2 from = item->LocalPosition(), to{position.x, from.y + UpDistance};
        for (float done = 0; done < 1 && !sortRoutine;) {
            done += step;
            item->SetLocalPosition(from + (to - from) * std::clamp(done, 0.f, 1.f));
            co_await NextFrame();
            if (!item || !IsAlive()) co_return;
        }
        UpdateSorting();
    }

    Vec2 from = item->LocalPosition();
    float angle = item->LocalRotation(), turn = ShortestTurn(angle, tagData.rotate);
    bool turned = item->draggableRotation == tagData.rotate;
    for (float done = 0; done < 1 && !sortRoutine;) {
        done += step;
        float part = std::clamp(done, 0.f, 1.f);
        item->SetLocalPosition(from + (position - from) * part);
        item->Place().SetAngles({0, 0, turned ? tagData.rotate : angle + turn * part});
        if (animateScale) item->SetScale(Vec2{1, 1} * (1 - part));
        co_await NextFrame();
        if (!item || !IsAlive()) co_return;
    }

    item->socketEnterRoutine = {};
    outOfReach = {};
    UpdateSorting();
    if (playSound) PlayReceiveSound(item, &tagData);
    item->ReceivedBySocket(this, &tagData, playSound);
    if (item) OnReceivedObject.Raise(this, item);
}

// What leaves on its way in goes as it came: it can be picked again and has its size.
void ZDSocket::EndEnterAnimation(ZDDraggableObject& draggable) {
    RoutineHandle routine = std::exchange(draggable.socketEnterRoutine, {});
    if (!routine) return;
    if (Ref<ZDGameManager> game = ZDGameManager::Instance()) game->StopRoutine(routine);
    StopRoutine(routine);
    if (animateScale) draggable.SetScale({1, 1});
}

int ZDSocket::GetClosest(std::span<const float> positions, float x) {
    auto nearest = std::ranges::min_element(positions, {}, [&](float each) { return std::abs(each - x); });
    return nearest == positions.end() ? -1 : static_cast<int>(nearest - positions.begin());
}

void ZDSocket::SortCharacters() {
    if (!AcceptMultipleObjects() || objectsSplits == 1) return;
    StopRoutine(sortRoutine);
    sortRoutine = {};
    sortRoutine = StartRoutine(YSortCharacters());
}

namespace {
using Held = std::vector<Ref<ZDDraggableObject>>;

// The nearest place to which no other one is nearer; the last one tried when there is none.
float PlaceFor(const Ref<ZDDraggableObject>& item, const Held& all, std::vector<float> free) {
    float x = item->WorldPositionX(), place = x;
    while (!free.empty()) {
        auto candidate = free.begin() + ZDSocket::GetClosest(free, x);
        place = *candidate;
        bool taken = std::any_of(all.begin(), all.end(), [&](const Ref<ZDDraggableObject>& other) {
            return other && other != item && std::abs(other->WorldPositionX() - place) < std::abs(x - place);
        });
        if (!taken) break;
        free.erase(candidate);
    }
    return place;
}
}

Routine ZDSocket::YSortCharacters() {
    Held all = socketDraggablesList;
    if (all.empty()) co_return;

    Box bounds = Collider()->Bounds();
    float seat = bounds.Size().x / static_cast<float>(objectsSplits);
    std::vector<float> places;
    for (int i = 0; i < objectsSplits; ++i) places.push_back(bounds.Min().x + seat * (static_cast<float>(i) + 0.5f));

    for (float progress = 0; progress < 1;) {
        std::vector<float> wanted;
        for (const Ref<ZDDraggableObject>& item : all) wanted.push_back(item ? PlaceFor(item, all, places) : 0);
        progress += Clock::FrameTime * 2.2f;
        float part = std::clamp(progress, 0.f, 1.f);
        for (size_t i = 0; i < all.size(); ++i) {
            if (!all[i] || !Holds(all[i])) continue;
            Vec2 now = all[i]->WorldPosition();
            all[i]->SetWorldPositionX(now.x + (wanted[i] - now.x) * part);
            if (GoToAnchorY) all[i]->SetWorldPositionY(now.y + (WorldPositionY() - now.y) * part);
        }
        co_await NextFrame();
    }
    sortRoutine = {};
}
