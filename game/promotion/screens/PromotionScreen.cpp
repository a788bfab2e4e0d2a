#include "game/promotion/screens/PromotionScreen.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/ui/Button.h"
#include "engine/ui/UIRectangle.h"
#include "game/core/utilities/RectTransformExtension.h"
#include "game/promotion/data/DynamicPropertiesExtensions.h"
#include "game/promotion/events/CrossPromoCoreBehaviour.h"
#include "game/promotion/events/ScriptableCrossPromoEvents.h"
#include "game/promotion/screens/PromotionScreenGameElement.h"
#include "game/promotion/screens/PromotionScreenGroupElement.h"
#include "game/promotion/screens/PromotionScreenHeader.h"
#include "game/promotion/widgets/UIUtils.h"

namespace {
Customizer OnPromotionScreen(const Customizer& element) { return Customizer("promotionscreen", element); }
}

void PromotionScreen::Start() { _closeButton->OnClick.Add(this, &PromotionScreen::Close); }
void PromotionScreen::Close() { Destroy(&Owner()); }

void PromotionScreen::Show() {
    _isShowing = true;
    if (const CrossPromoConfiguration::Pointer configuration = CrossPromoCore->Configuration)
        for (const GamesGroup& group : configuration->Groups) {
            if (!DynamicPropertiesExtensions::IsOn(group, _showPropertyKey)) continue;
            if (group.GroupKey == _headerGroupKey) CreateHeaderGroup({configuration, &group}, FileClient());
            else CreateGroup({configuration, &group}, FileClient());
        }
    _isShowing = false;
    UpdateLayout();
}

void PromotionScreen::UpdateLayout() {
    if (!_isShowing) UIUtils::UpdateNestedHeightOnce(_groupsParent);
}

void PromotionScreen::CreateHeaderGroup(GamesGroup::Pointer group, Ref<IFileClient> client) {
    Ref<PromotionScreenHeader> header = UIUtils::Instantiate(_groupElementHeader, *_groupsParent);
    header->Clicked.Add(this, &PromotionScreen::ClickedHeader);
    header->Impression.Add(this, &PromotionScreen::ImpressionHeader);
    header->Initialize(this, std::move(group), client);
}

Ref<UIRectangle> PromotionScreen::CreateGroup(GamesGroup::Pointer group, Ref<IFileClient> client) {
    Ref<PromotionScreenGroupElement> block = UIUtils::Instantiate(_groupElementBlueprint, *_groupsParent);
    block->Clicked.Add(this, &PromotionScreen::HandleClickedOnGame);
    block->Impression.Add(this, &PromotionScreen::HandleGameImpression);
    block->Initialize(std::move(group), client);
    return Cast::RT(block);
}

void PromotionScreen::ClickedHeader(PromotionScreenHeader* header, const Customizer& customizer) {
    if (auto game = header->GetActiveGame()) OpenBehindGate(header->Group, *game, OnPromotionScreen(customizer));
}

void PromotionScreen::ImpressionHeader(PromotionScreenHeader* header, const Customizer& customizer) {
    if (auto game = header->GetActiveGame())
        Events->ListenImpression(header->Group, *game->Info, OnPromotionScreen(customizer));
    else Log::Error("This should never happen!", this);
}

void PromotionScreen::HandleClickedOnGame(PromotionScreenGroupElement* group, PromotionScreenGameElement* cell,
                                          const Customizer& customizer) {
    OpenBehindGate(group->Group, cell->GameData.value(), OnPromotionScreen(customizer));
}

void PromotionScreen::HandleGameImpression(PromotionScreenGroupElement* group, PromotionScreenGameElement* cell,
                                           const Customizer& customizer) {
    Events->ListenImpression(group->Group, *cell->GameData.value().Info, OnPromotionScreen(customizer));
}

void PromotionScreen::Describe(TypeBuilder<PromotionScreen>& type) {
    type.Name("Game", "CrossPromo.PromotionScreen");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_headerGroupKey", &PromotionScreen::_headerGroupKey);
    type.Field("_groupElementBlueprint", &PromotionScreen::_groupElementBlueprint);
    type.Field("_groupElementHeader", &PromotionScreen::_groupElementHeader);
    type.Field("_showPropertyKey", &PromotionScreen::_showPropertyKey);
    type.Field("_groupsParent", &PromotionScreen::_groupsParent);
    type.Field("_closeButton", &PromotionScreen::_closeButton);
    type.Method("Close", &PromotionScreen::Close);
}
template struct Registered<PromotionScreen>;
