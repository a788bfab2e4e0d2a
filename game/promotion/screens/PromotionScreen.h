#pragma once
#include "engine/scene/Component.h"
#include "game/promotion/screens/ICrossPromoScreen.h"

class PromotionScreenGameElement;
class PromotionScreenGroupElement;
class PromotionScreenHeader;

/// The page of the maker's other games: a block for each group that asks to be on it, from top to bottom.
class PromotionScreen : public Component, public ICrossPromoScreen {
public:
    std::string _headerGroupKey = "PromotionScreenHeader";  // this group becomes a header, all others grids
    Ref<PromotionScreenGroupElement> _groupElementBlueprint;
    Ref<PromotionScreenHeader> _groupElementHeader;
    std::string _showPropertyKey = "show_in_promotion_screen";
    Ref<UIRectangle> _groupsParent;
    Ref<Button> _closeButton;

    void Show() override;
    void Close();
    void CreateHeaderGroup(GamesGroup::Pointer group, Ref<IFileClient> client);
    Ref<UIRectangle> CreateGroup(GamesGroup::Pointer group, Ref<IFileClient> client);
    void UpdateLayout();

protected:
    void Start() override;

private:
    bool _isShowing = false;  // within `Show`, which ends with a layout pass of its own

    void ClickedHeader(PromotionScreenHeader* header, const Customizer& customizer);
    void ImpressionHeader(PromotionScreenHeader* header, const Customizer& customizer);
    void HandleClickedOnGame(PromotionScreenGroupElement* group, PromotionScreenGameElement* cell,
                             const Customizer& customizer);
    void HandleGameImpression(PromotionScreenGroupElement* group, PromotionScreenGameElement* cell,
                              const Customizer& customizer);

    static void Describe(TypeBuilder<PromotionScreen>& type);
    friend TypeAccess;
};
