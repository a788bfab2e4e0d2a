#include "game/promotion/screens/PromotionScreenGroupElement.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "game/core/utilities/RectTransformExtension.h"
#include "game/promotion/data/DynamicPropertiesExtensions.h"
#include "game/promotion/screens/PromotionScreenGameElement.h"
#include "game/promotion/texts/TranslationSystem.h"
#include "game/promotion/texts/Translator.h"
#include "game/promotion/widgets/UIUtils.h"

void PromotionScreenGroupElement::Initialize(GamesGroup::Pointer gamesGroup, Ref<IFileClient> fileClient) {
    UpdateTitle(gamesGroup);
    std::vector<GameInfoReference::Pointer> references;
    for (const GameInfoReference& reference : gamesGroup->Items) references.emplace_back(gamesGroup, &reference);
    DynamicPropertiesExtensions::CheckRandomize(*gamesGroup, references, _randomizeItemsPropertyKey);
    for (const GameInfoReference::Pointer& reference : references) CreateInstance(gamesGroup, reference, fileClient);
    AdjustGrid(*gamesGroup);
}

Task<> PromotionScreenGroupElement::UpdateTitle(GamesGroup::Pointer group) {
    if (!_titleText) co_return;
    auto* key = DynamicPropertiesExtensions::TryGetProperty<StringDynamicProperty>(*group, _titleTranslationProperty);
    _titleText->text = key ? "" : "MISSING_TRANSLATION_KEY";
    if (!key) co_return;
    std::exchange(_cancellationTokenSource, CancelSource()).Cancel();
    const CancelToken token = _cancellationTokenSource.Token();
    constexpr float RetryPause = 10;  // the service may be without its index for now
    for (;;) {
        auto lookUp = TranslationSystem::Instance()->Translator->GetTranslationAsync(TranslationSystem::Language(),
                                                                                     key->Value, token);
        std::optional<std::string> title = co_await lookUp;
        if (token.IsCancelled()) co_return;
        _titleText->text = title.value_or("");
        if (title) co_return;
        co_await Seconds(RetryPause, token);
    }
}

void PromotionScreenGroupElement::CreateInstance(GamesGroup::Pointer group, GameInfoReference::Pointer reference,
                                                 Ref<IFileClient> client) {
    Group = std::move(group);
    Ref<PromotionScreenGameElement> cell = UIUtils::Instantiate(_viewGameElement, *_itemsParent);
    cell->Clicked.Add(this, &PromotionScreenGroupElement::CellClicked);
    cell->Impression.Add(this, &PromotionScreenGroupElement::CellSeen);
    cell->Initialize(&_slicer, std::move(reference), client);
}

void PromotionScreenGroupElement::AdjustGrid(const GamesGroup& group) {
    _largeIcons = DynamicPropertiesExtensions::IsOn(group, _iconSizeProperty);
    LayoutGroup& grid = *_itemsParent->Owner().Below<LayoutGroup>();
    grid.columns = _largeIcons ? 4 : 5;
    grid.cellSize = _largeIcons ? Vec2{230, 230} : Vec2{185, 185};
    grid.spacing = _largeIcons ? Vec2{60, 60} : Vec2{50, 50};
    grid.padding.top = 40;
    grid.padding.bottom = _largeIcons ? 40 : 25;
    // The two kinds of row differ in width, and both are to stand in the middle.
    const float row = static_cast<float>(grid.columns) * (grid.cellSize.x + grid.spacing.x) - grid.spacing.x;
    grid.padding.left = grid.padding.right = static_cast<int>(Cast::RT(&grid)->OwnRect().width - row) / 2;
}

void PromotionScreenGroupElement::Describe(TypeBuilder<PromotionScreenGroupElement>& type) {
    type.Name("Game", "CrossPromo.PromotionScreenGroupElement");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_itemsParent", &PromotionScreenGroupElement::_itemsParent);
    type.Field("_randomizeItemsPropertyKey", &PromotionScreenGroupElement::_randomizeItemsPropertyKey);
    type.Field("_titleTranslationProperty", &PromotionScreenGroupElement::_titleTranslationProperty);
    type.Field("_iconSizeProperty", &PromotionScreenGroupElement::_iconSizeProperty);
    type.Field("_titleText", &PromotionScreenGroupElement::_titleText);
    type.Field("_viewGameElement", &PromotionScreenGroupElement::_viewGameElement);
}
template struct Registered<PromotionScreenGroupElement>;
