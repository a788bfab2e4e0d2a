#pragma once
#include <optional>
#include "engine/scene/Component.h"
#include "game/promotion/screens/ICrossPromoScreen.h"

class CarouselScreenElement;
class CarouselTabItem;
struct RoomInformations;

/// A page for each game, side by side. They are turned by a swipe, two arrows or a row of dots, and come to rest with
/// one in the middle. A tap on a page leads through the gate to its game.
class CarouselScreen : public Component, public ICrossPromoScreen {
public:
    Ref<Button> _closeButton, _previous, _next;
    Ref<CarouselScreenElement> _elementBlueprint;
    Ref<ScrollView> _scrollRect;
    Ref<UIRectangle> _tabsParentTransform;
    Ref<CarouselTabItem> _tabBlueprint;
    float _snapSpeed = 1500;  // canvas units a second

    std::vector<ResolvedGameInfo> ShownGames;
    GameInfo::Pointer TargetGame;  // the page to open at
    GamesGroup::Pointer Group;

    void Setup(GamesGroup::Pointer group, std::vector<ResolvedGameInfo> infos, GameInfo::Pointer targetGame);
    void Show() override;
    void Close();
    void RoomChanged(RoomInformations*) { Close(); }  // a pause leads to the title
    void NextClicked();
    void PreviousClicked();
    int GetClosestIndex() const;
    float GetPositionFromIndex(int index) const;  // of a page's middle, from the middle of all

protected:
    void Start() override;
    void Update() override;

private:
    std::vector<GameInfo::Pointer> _impressions;
    int _activeIndex = 0;
    float _containedWidth = 0, _containerWidth = 0;  // of all pages, and of one
    std::optional<int> _forcedIndex;                 // where a button is driving the pages
    std::vector<Ref<CarouselTabItem>> _tabInstances;
    std::vector<Ref<CarouselScreenElement>> _elements;

    void AddPage(int index);
    void ScrollTo(float x);
    void ClickedTab(CarouselTabItem* tab);
    void UpdateActiveIndex(int index);
    void DownloadClicked(CarouselScreenElement* element, const Customizer& customizer);

    static void Describe(TypeBuilder<CarouselScreen>& type);
    friend TypeAccess;
};
