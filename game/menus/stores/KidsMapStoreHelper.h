#pragma once
#include "game/menus/stores/MapStoreHelper.h"

/// For the edition that may not lead children to a store: an entry whose app is missing is shown as closed.
class KidsMapStoreHelper : public MapStoreHelper {
public:
    // As the entry has them.
    Ref<SceneObject> comingSoon, mapPart;
    Ref<Button> gameButton;
    Ref<Picture> gameButtonImage, titleImage;
    std::string gameName, roomName;
    Ref<Sprite> bannerActivatedSprite, enabledIcon;

    Ref<Sprite> bannerDeactivatedSprite, disabledIcon;

    KidsMapStoreHelper() { edition = StoreEdition::AmazonKids; }
    void UpdateMap() override;

private:
    static void Describe(TypeBuilder<KidsMapStoreHelper>& type);
    friend TypeAccess;
};
