#pragma once
#include <optional>
#include "engine/scene/tasks/CancelSource.h"
#include "game/promotion/client/IFileClient.h"
#include "game/promotion/data/ResolvedGameInfo.h"
#include "game/promotion/events/Customizer.h"
#include "game/promotion/widgets/WorkingBehaviour.h"

class TimeSlicer;

/// One game in a grid of the promotion screen. It owns its icon, and reports its game once it was scrolled into view.
class PromotionScreenGameElement : public WorkingBehaviour {
public:
    Ref<TexturePicture> _rawImage;
    Ref<Button> _button;
    Ref<SceneObject> _isFreeSceneObject, _isInstalledSceneObject, _noInternetSceneObject;  // each may be none
    std::string _isFreePropertyKey = "is_free";
    std::string _gameNamePropertyKey = "game_name", _gameDescriptionPropertyKey = "game_description";
    Ref<Label> _titleText, _descriptionText;  // both or none

    std::optional<ResolvedGameInfo> GameData;
    Event<PromotionScreenGameElement*, const Customizer&> Impression, Clicked;

    /// A cell that could not load its game stays working.
    Task<> Initialize(TimeSlicer* slicer, GameInfoReference::Pointer reference, Ref<IFileClient> client);
    void Click();
    Customizer GetCustomizer(const GameInfo& info) const;
    void UpdateTitle(const GameInfo& info);
    void ReleaseLoadedAssets();

protected:
    void Start() override;
    void OnDestroyed() override;

private:
    CancelSource _loadSource;

    Task<> Load(GameInfoReference::Pointer reference, Ref<IFileClient> client, CancelToken token);
    void GiveWayToLastCell();
    Routine SendImpressionWhenVisible();

    static void Describe(TypeBuilder<PromotionScreenGameElement>& type);
    friend TypeAccess;
};
