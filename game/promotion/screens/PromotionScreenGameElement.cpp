#include "game/promotion/screens/PromotionScreenGameElement.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "engine/render/Texture.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/TexturePicture.h"
#include "engine/ui/UIRectangle.h"
#include "game/core/utilities/RectTransformExtension.h"
#include "game/kit/Objects.h"
#include "game/promotion/client/FileClientExtensions.h"
#include "game/promotion/data/DynamicPropertiesExtensions.h"
#include "game/promotion/data/GameInfoExtensions.h"
#include "game/promotion/screens/TimeSlicer.h"
#include "game/promotion/widgets/UIExtensions.h"

void PromotionScreenGameElement::Start() { _button->OnClick.Add(this, &PromotionScreenGameElement::Click); }

void PromotionScreenGameElement::OnDestroyed() {
    _loadSource.Cancel();
    ReleaseLoadedAssets();
}

void PromotionScreenGameElement::ReleaseLoadedAssets() { UIExtensions::ReleaseTexture(_rawImage); }

Task<> PromotionScreenGameElement::Initialize(TimeSlicer* slicer, GameInfoReference::Pointer reference,
                                              Ref<IFileClient> client) {
    StopRoutines();
    GameData.reset();
    ReleaseLoadedAssets();
    for (SceneObject* marker : {_noInternetSceneObject, _isFreeSceneObject, _isInstalledSceneObject}) Kit::Hide(marker);
    SetIsWorking(true);
    std::exchange(_loadSource, CancelSource()).Cancel();
    const CancelToken token = _loadSource.Token();
    try {
        co_await slicer->WaitDrifting(token);
        if (!token.IsCancelled()) co_await Load(reference, client, token);
    } catch (const InternetNotReachableException&) {
        if (!token.IsCancelled()) Kit::Show(_noInternetSceneObject);
    }
}

Task<> PromotionScreenGameElement::Load(GameInfoReference::Pointer reference, Ref<IFileClient> client,
                                        CancelToken token) {
    auto record = FileClientExtensions::LoadObjectFromJsonAsync<GameInfo>(client, reference->GameInfoKey, token);
    std::optional<GameInfo> loaded = co_await record;
    if (token.IsCancelled()) co_return;
    if (!loaded) throw std::runtime_error("Could not get game info! " + reference->GameInfoKey);
    const auto info = std::make_shared<const GameInfo>(std::move(*loaded));
    GameData.emplace(reference, info);
    if (info->BundleIdentifier == Device::Current().app) {
        GiveWayToLastCell();
        co_return Log::Error("You have this game " + info->BundleIdentifier +
                             " in promotion screen, please remove it!");
    }

    if (const auto chosen = GameInfoExtensions::TryGetIcon(*info)) {
        Ref<Texture> icon = co_await FileClientExtensions::CreateTextureFromKeyAsync(client, chosen->key, true, token);
        if (token.IsCancelled()) co_return DestroyNow(icon);
        UIExtensions::ReplaceTexture(_rawImage, icon);
    } else {
        Log::Warning("Game " + info->PublicName + " have no " + std::string(GameInfoExtensions::GameIconKey));
    }
    if (_titleText && _descriptionText) UpdateTitle(*info);
    if (_isInstalledSceneObject) Kit::Show(_isInstalledSceneObject, GameInfoExtensions::IsAppInstalled(*info));
    Kit::Show(_isFreeSceneObject, DynamicPropertiesExtensions::IsOn(*info, _isFreePropertyKey));
    SetIsWorking(false);
    StartRoutine(SendImpressionWhenVisible());
}

// The grid is laid out only once, so nothing else would close the gap.
void PromotionScreenGameElement::GiveWayToLastCell() {
    Place().Parent()->Children().back()->SetPosition(Place().Position());
    Destroy(&Owner());
}

void PromotionScreenGameElement::UpdateTitle(const GameInfo& info) {
    _titleText->text = DynamicPropertiesExtensions::TextOr(info, _gameNamePropertyKey, "MISSING_TITLE_KEY");
    _descriptionText->text =
        DynamicPropertiesExtensions::TextOr(info, _gameDescriptionPropertyKey, "MISSING_DESCRIPTION_KEY");
}

Routine PromotionScreenGameElement::SendImpressionWhenVisible() {
    const Ref<UIRectangle> canvas = Cast::RT(Owner().Above<Canvas>());
    while (!UIExtensions::WorldSpaceOverlaps(*Cast::RT(this), *canvas)) co_await Seconds(0.5f);
    Impression.Raise(this, GetCustomizer(*GameData->Info));
}

// Also without its icon, as offline: an installed game needs no network.
void PromotionScreenGameElement::Click() {
    if (GameData) Clicked.Raise(this, GetCustomizer(*GameData->Info));
}

Customizer PromotionScreenGameElement::GetCustomizer(const GameInfo& info) const {
    return GameInfoExtensions::CustomizerOf("gridelement", info, GameInfoExtensions::GameIconKey);
}

void PromotionScreenGameElement::Describe(TypeBuilder<PromotionScreenGameElement>& type) {
    type.Name("Game", "CrossPromo.PromotionScreenGameElement");
    type.Base<WorkingBehaviour>();
    type.NeverSaved();
    type.Field("_rawImage", &PromotionScreenGameElement::_rawImage);
    type.Field("_button", &PromotionScreenGameElement::_button);
    type.Field("_isFreeSceneObject", &PromotionScreenGameElement::_isFreeSceneObject);
    type.Field("_isInstalledSceneObject", &PromotionScreenGameElement::_isInstalledSceneObject);
    type.Field("_noInternetSceneObject", &PromotionScreenGameElement::_noInternetSceneObject);
    type.Field("_isFreePropertyKey", &PromotionScreenGameElement::_isFreePropertyKey);
    type.Field("_gameNamePropertyKey", &PromotionScreenGameElement::_gameNamePropertyKey);
    type.Field("_gameDescriptionPropertyKey", &PromotionScreenGameElement::_gameDescriptionPropertyKey);
    type.Field("_titleText", &PromotionScreenGameElement::_titleText);
    type.Field("_descriptionText", &PromotionScreenGameElement::_descriptionText);
}
template struct Registered<PromotionScreenGameElement>;
