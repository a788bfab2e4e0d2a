#pragma once
#include "engine/ui/Picture.h"
#include "game/fairy/search/SilhouetteMenu.h"

/// The silhouettes as pictures on a canvas. This form is silent, and ends the search without a reward.
class ZDCFairyMiniGameMenu1 : public SilhouetteMenu<ZDCFairyMiniGameMenu1, Picture> {
public:
    using ImageWithColor = Entry;
    static constexpr const char* EntryName = "Zandrel.Custom.ZDCFairyMiniGameMenu1+ImageWithColor";

protected:
    void OnFinished() override;
    void OnReset() override;

private:
    static void Describe(TypeBuilder<ZDCFairyMiniGameMenu1>& type);
    friend TypeAccess;
};
