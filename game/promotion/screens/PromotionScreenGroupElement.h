#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/tasks/CancelSource.h"
#include "game/promotion/client/IFileClient.h"
#include "game/promotion/data/CrossPromoConfiguration.h"
#include "game/promotion/events/Customizer.h"
#include "game/promotion/screens/TimeSlicer.h"

class PromotionScreenGameElement;

/// A title and a grid with one group's games, whose cells load one after the other.
class PromotionScreenGroupElement : public Component {
public:
    Ref<UIRectangle> _itemsParent;  // the grid is on it or below it
    std::string _randomizeItemsPropertyKey = "randomize_order";
    std::string _titleTranslationProperty = "translationKey";
    std::string _iconSizeProperty = "isLarge";
    Ref<Label> _titleText;
    Ref<PromotionScreenGameElement> _viewGameElement;

    GamesGroup::Pointer Group;
    Event<PromotionScreenGroupElement*, PromotionScreenGameElement*, const Customizer&> Clicked, Impression;

    void Initialize(GamesGroup::Pointer gamesGroup, Ref<IFileClient> fileClient);
    Task<> UpdateTitle(GamesGroup::Pointer group);
    void CreateInstance(GamesGroup::Pointer group, GameInfoReference::Pointer reference, Ref<IFileClient> client);
    void AdjustGrid(const GamesGroup& group);

protected:
    void OnDestroyed() override { _cancellationTokenSource.Cancel(); }

private:
    bool _largeIcons = false;
    CancelSource _cancellationTokenSource;
    TimeSlicer _slicer{100};

    void CellClicked(PromotionScreenGameElement* cell, const Customizer& customizer) {
        Clicked.Raise(this, cell, customizer);
    }
    void CellSeen(PromotionScreenGameElement* cell, const Customizer& customizer) {
        Impression.Raise(this, cell, customizer);
    }

    static void Describe(TypeBuilder<PromotionScreenGroupElement>& type);
    friend TypeAccess;
};
