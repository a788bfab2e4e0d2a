#include "game/menus/buttons/GroupsBesideShelf.h"
#include "engine/core/LentList.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Rect.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/layout/LayoutElement.h"

namespace {
constexpr float Step = 130;         // from one to the next
constexpr float FromEdge = 70;      // to the middle of a button
constexpr float HighestShelf = 465;  // the middle of the first two on the shelf, from the screen's lower edge
}

void GroupsBesideShelf::Update() {
    ClearOfOpenShelf::Update();
    LentList<Ref<LayoutElement>> buttons;
    Owner().AllBelow(*buttons);
    const Rect panel = Owner().Get<UIRectangle>()->OwnRect();
    const float count = static_cast<float>(buttons->size());
    for (size_t i = 0; i < buttons->size(); ++i) {
        const LayoutElement& button = *(*buttons)[i];
        const Vec2 inRow{panel.Center().x + (static_cast<float>(i) - (count - 1) / 2) * Step, panel.Top() - FromEdge};
        const Vec2 onShelf{i % 2 ? panel.Right() - FromEdge : panel.x + FromEdge, panel.y + HighestShelf - static_cast<float>(i / 2) * Step};
        Ref<UIRectangle> place = button.Owner().Get<UIRectangle>();
        place->SetAnchoredPosition(inRow + (onShelf - inRow) * beside);
        place->SetSizeDelta({button.preferredWidth, button.preferredHeight});
    }
}

void GroupsBesideShelf::Describe(TypeBuilder<GroupsBesideShelf>& type) {
    type.Name("Game", "GroupsBesideShelf");
    type.Base<ClearOfOpenShelf>();
    type.NeverSaved();
}
template struct Registered<GroupsBesideShelf>;
