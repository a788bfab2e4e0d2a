#pragma once
#include <string>
#include <vector>
#include "engine/scene/Component.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/handles/RefCounter.h"

class ScriptableHandle;
struct RoomInformations;

/// Decides where promotion may appear: corner and vertical banner on the title, the carousel in the other rooms,
/// and nothing in the aquarium, in an ignored scene or during a pause.
class CrossPromoEnabler : public Component {
public:
    std::vector<std::string> ignoredScenes;
    Ref<ScriptableHandle> showCarouselHandle, showVerticalBannerHandle, showCornerBannerHandle;

    bool ShouldBeIgnored(const std::string& sceneName) const;
    static void ToggleState(ScriptableHandle* asset, bool state, RefCounter::Handle& share);

protected:
    void Start() override;
    void OnDestroyed() override { HoldShares(Shown::Nothing); }

private:
    enum class Shown { Nothing, Carousel, TitleBanners };

    RoutineHandle crossPromoRoutine;
    RefCounter::Handle _carouselShowHandle, _verticalBannerShowHandle, _cornerBannerShowHandle;

    Routine YListen();
    void HoldShares(Shown shown);
    void HandleRoomChange(RoomInformations* room);
    void OnInstanceOnAfterLoad() { HandleRoomChange(nullptr); }
    void SceneLoader_OnSceneLoaded(const std::string& sceneName);
    void DisableCrossPromo(Object* sender);
    void EnableCrossPromoWrapper(Object* sender);
    Routine EnableCrossPromo();

    static void Describe(TypeBuilder<CrossPromoEnabler>& type);
    friend TypeAccess;
};
