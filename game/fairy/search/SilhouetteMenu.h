#pragma once
#include <string>
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

class ZDCFairyOwlMiniGame;

/// The row of silhouettes in the owl's search, one for each pet. It fades in for a found pet, and out once that pet has
/// filled its silhouette with colour. `Image` is what draws them, and the menu's own background.
template <class Self, class Image> class SilhouetteMenu : public ZDBehaviour {
public:
    struct Entry {
        Ref<Image> animalShade;  // black while the pet is missing
        Ref<Image> animalWhite;  // lights up under a dragged pet
        std::string animalName;  // a part of the pet's name, whatever the letter case
        bool wasAccepted = false;

        static void Describe(TypeBuilder<Entry>& type);
    };

    Ref<ZDCFairyOwlMiniGame> miniGame;
    std::vector<Entry> animalList;
    Delegate MenuFadeOut;  // stored only

    bool AcceptAnimal(Transform* animal);            // whether it lies on its own silhouette, which then fills
    Ref<Image> GetClosestAnimal(Transform* animal);  // the highlight of the free silhouette under it, whoever's that is
    Entry* GetAnimal(const Transform* animal);       // by its name
    void SetAllWhiteToFalse();
    void SetWhiteSprite(const Entry& entry, bool value);
    void MenuAppearance(bool value);
    bool FinishedGame() const;
    void ResetMiniGame();

protected:
    // Where the two forms differ.
    virtual void OnAccepted() {}
    virtual void OnAppearing() {}
    virtual void OnFinished() = 0;  // it has faded out with every silhouette filled
    virtual void OnReset() {}

    static void DescribeMenu(TypeBuilder<Self>& type);

private:
    Routine FadeInColor(size_t index);
    Routine MenuFader(bool value);
};
