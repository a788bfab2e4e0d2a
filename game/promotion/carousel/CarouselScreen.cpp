#include "game/promotion/carousel/CarouselScreen.h"
#include "engine/core/TypeBuilder.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "game/core/utilities/RectTransformExtension.h"
#include "game/kit/Lists.h"
#include "game/kit/Maths.h"
#include "game/promotion/carousel/CarouselScreenElement.h"
#include "game/promotion/carousel/CarouselTabItem.h"
#include "game/promotion/events/ScriptableCrossPromoEvents.h"
#include "game/promotion/widgets/UIUtils.h"

namespace {
void FillHeight(UIRectangle& rectangle, float width) {
    RectTransformExtension::SetAnchors(rectangle, Anchors::StretchCenter);
    rectangle.SetPivot({0.5f, 0.5f});
    rectangle.SetSizeDelta({width, 0});
}
}

void CarouselScreen::Start() {
    _closeButton->OnClick.Add(this, &CarouselScreen::Close);
    _previous->OnClick.Add(this, &CarouselScreen::PreviousClicked);
    _next->OnClick.Add(this, &CarouselScreen::NextClicked);
}

void CarouselScreen::Close() { Destroy(&Owner()); }

void CarouselScreen::Setup(GamesGroup::Pointer group, std::vector<ResolvedGameInfo> infos,
                           GameInfo::Pointer targetGame) {
    Group = std::move(group);
    ShownGames = std::move(infos);
    TargetGame = std::move(targetGame);
    auto target = std::ranges::find(ShownGames, TargetGame, &ResolvedGameInfo::Info);
    _forcedIndex = _activeIndex = target == ShownGames.end() ? 0 : static_cast<int>(target - ShownGames.begin());
}

void CarouselScreen::Show() {
    _containerWidth = _scrollRect->viewport->OwnRect().width;
    _containedWidth = _containerWidth * static_cast<float>(ShownGames.size());
    FillHeight(*_scrollRect->content, _containedWidth);
    for (int i = 0; i < Kit::Count(ShownGames); ++i) AddPage(i);
    UIUtils::UpdateNestedWidthOnce(_tabsParentTransform);
    if (_forcedIndex) ScrollTo(-GetPositionFromIndex(*_forcedIndex));
    UpdateActiveIndex(_activeIndex);
}

void CarouselScreen::AddPage(int index) {
    Ref<CarouselScreenElement> page =
        _elements.emplace_back(UIUtils::Instantiate(_elementBlueprint, *_scrollRect->content));
    FillHeight(*Cast::RT(page), _containerWidth);
    Cast::RT(page)->SetAnchoredPosition({GetPositionFromIndex(index), 0});
    page->Setup(FileClient(), ShownGames[index], index == _forcedIndex);
    page->DownloadClicked.Add(this, &CarouselScreen::DownloadClicked);
    _tabInstances.emplace_back(UIUtils::Instantiate(_tabBlueprint, *_tabsParentTransform))
        ->Clicked.Add(this, &CarouselScreen::ClickedTab);
}

float CarouselScreen::GetPositionFromIndex(int index) const {
    return _containerWidth * static_cast<float>(index) - (_containedWidth - _containerWidth) / 2;
}

int CarouselScreen::GetClosestIndex() const {
    auto distance = [&](int index) {
        return std::abs(_scrollRect->content->AnchoredPosition().x + GetPositionFromIndex(index));
    };
    int closest = 0;
    for (int i = 1; i < Kit::Count(ShownGames); ++i)
        if (distance(i) < distance(closest)) closest = i;
    return closest;
}

void CarouselScreen::ScrollTo(float x) {
    _scrollRect->content->SetAnchoredPosition({x, _scrollRect->content->AnchoredPosition().y});
}

void CarouselScreen::Update() {
    if (_elements.empty()) return;
    if (_scrollRect->IsDragging()) return _forcedIndex.reset();
    const int closest = GetClosestIndex();
    if (std::exchange(_activeIndex, closest) != closest) UpdateActiveIndex(closest);

    const float x = _scrollRect->content->AnchoredPosition().x;
    const float target = -GetPositionFromIndex(_forcedIndex.value_or(closest));
    // Pages that were let go are pulled gently from afar, and at full speed when they are nearly there.
    const float pull = _forcedIndex ? 1 : std::max(0.5f, 1 - std::abs(x - target) / (_containerWidth / 2));
    const float moved = Kit::MoveTowards(x, target, _snapSpeed * pull * pull * Clock::FrameTime);
    if (std::abs(moved - x) < 0.5f) _forcedIndex.reset();
    ScrollTo(moved);
}

void CarouselScreen::NextClicked() {
    if (int next = _forcedIndex.value_or(GetClosestIndex()) + 1; Kit::Has(ShownGames, next)) _forcedIndex = next;
}

void CarouselScreen::PreviousClicked() {
    if (int previous = _forcedIndex.value_or(GetClosestIndex()) - 1; previous >= 0) _forcedIndex = previous;
}

void CarouselScreen::ClickedTab(CarouselTabItem* tab) {
    for (int i = 0; i < Kit::Count(_tabInstances); ++i)
        if (_tabInstances[i] == tab) _forcedIndex = i;
}

void CarouselScreen::UpdateActiveIndex(int index) {
    for (int i = 0; i < Kit::Count(_tabInstances); ++i) _tabInstances[i]->SetEnabled(i == index);
    _previous->interactable = index > 0;
    _next->interactable = Kit::Has(ShownGames, index + 1);
    if (!Kit::Has(_elements, index)) return;
    const GameInfo::Pointer& game = ShownGames[index].Info;
    if (Kit::Contains(_impressions, game)) return;
    _impressions.push_back(game);
    Events->ListenImpression(Group, *game, _elements[index]->GetCusomizer(*game));
}

void CarouselScreen::DownloadClicked(CarouselScreenElement* element, const Customizer& customizer) {
    OpenBehindGate(Group, element->TargetGame.value(), customizer);
}

void CarouselScreen::Describe(TypeBuilder<CarouselScreen>& type) {
    type.Name("Game", "CrossPromo.CarouselScreen");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_closeButton", &CarouselScreen::_closeButton);
    type.Field("_previous", &CarouselScreen::_previous);
    type.Field("_next", &CarouselScreen::_next);
    type.Field("_elementBlueprint", &CarouselScreen::_elementBlueprint);
    type.Field("_scrollRect", &CarouselScreen::_scrollRect);
    type.Field("_tabsParentTransform", &CarouselScreen::_tabsParentTransform);
    type.Field("_tabBlueprint", &CarouselScreen::_tabBlueprint);
    type.Field("_snapSpeed", &CarouselScreen::_snapSpeed);
    type.Method("Close", &CarouselScreen::Close);
}
template struct Registered<CarouselScreen>;
