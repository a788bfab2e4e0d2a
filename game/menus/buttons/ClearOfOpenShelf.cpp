#include "game/menus/buttons/ClearOfOpenShelf.h"
#include <algorithm>
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Rect.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UIRectangle.h"
#include "game/core/handles/ScriptableHandle.h"
#include "game/core/shelf/BottomMenu.h"

namespace {
constexpr int InFrontOfShelf = BottomMenu::OrderOnShelf + 1;
constexpr float WayOut = 420;  // upwards
constexpr float Speed = 4;     // ways a second
}

Vec2 ClearOfOpenShelf::Target() const {
    if (onShelf == Vec2{}) return home + Vec2{0, WayOut};
    return {onShelf.x, onShelf.y - Place().Parent()->Owner().Get<UIRectangle>()->OwnRect().height};
}

void ClearOfOpenShelf::Update() {
    auto shelf = BottomMenu::Instance();
    const bool isOpen = shelf && (shelf->IsVisible() || shelf->isClosing);
    if (!isOpen) shares.clear();
    else if (shares.empty())
        for (const Ref<ScriptableHandle>& counter : keptAway) shares.push_back(counter->GetHandle());

    const float step = Speed * Clock::FrameTime;
    const float next = std::clamp(isOpen ? away + step : away - step, 0.f, 1.f);
    if (next != away) Move(next);
}

void ClearOfOpenShelf::Move(float share) {
    if (away == 0) home = Owner().Get<UIRectangle>()->AnchoredPosition();  // others may have moved it meanwhile
    away = share;
    MoveAway(share);
    if (Ref<Canvas> canvas = Canvas::Root(Owner())) canvas->sortingOrder = away > 0 ? InFrontOfShelf : 0;
}

void ClearOfOpenShelf::MoveAway(float share) {
    Owner().Get<UIRectangle>()->SetAnchoredPosition(home + (Target() - home) * share);
}

void ClearOfOpenShelf::OnDisabled() {
    shares.clear();
    if (away > 0) Move(0);
}

void ClearOfOpenShelf::Describe(TypeBuilder<ClearOfOpenShelf>& type) {
    type.Name("Game", "ClearOfOpenShelf");
    type.Base<Component>();
    type.NeverSaved();
    type.Requires<UIRectangle>();
    type.Field("onShelf", &ClearOfOpenShelf::onShelf);
    type.Field("keptAway", &ClearOfOpenShelf::keptAway);
}
template struct Registered<ClearOfOpenShelf>;
