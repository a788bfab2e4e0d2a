#include "game/fairy/search/SilhouetteMenu.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/fairy/search/ZDCFairyMiniGameMenu.h"
#include "game/fairy/search/ZDCFairyMiniGameMenu1.h"
#include "game/fairy/search/ZDCFairyOwlMiniGame.h"
#include "game/kit/Blend.h"
#include "game/kit/Colors.h"
#include "game/kit/Maths.h"
#include "game/kit/Objects.h"

static bool LiesOnSilhouette(const Transform* animal, const Component* shade) {
    return animal && shade && Vec2(animal->WorldPosition() - shade->Place().WorldPosition()).Length() < 0.5f;
}

template <class Self, class Image> auto SilhouetteMenu<Self, Image>::GetAnimal(const Transform* animal) -> Entry* {
    for (Entry& entry : animalList)
        if (animal && Kit::NameContains(animal->Owner().name, entry.animalName)) return &entry;
    return nullptr;
}

template <class Self, class Image> bool SilhouetteMenu<Self, Image>::AcceptAnimal(Transform* animal) {
    Entry* entry = GetAnimal(animal);
    if (!entry || !LiesOnSilhouette(animal, entry->animalShade)) return false;
    StartRoutine(FadeInColor(static_cast<size_t>(entry - animalList.data())));
    OnAccepted();
    return true;
}

template <class Self, class Image> Ref<Image> SilhouetteMenu<Self, Image>::GetClosestAnimal(Transform* animal) {
    for (const Entry& entry : animalList)
        if (!entry.wasAccepted && LiesOnSilhouette(animal, entry.animalShade)) return entry.animalWhite;
    return nullptr;
}

template <class Self, class Image> void SilhouetteMenu<Self, Image>::SetWhiteSprite(const Entry& entry, bool value) {
    Kit::Enable(entry.animalWhite, value);
}

template <class Self, class Image> void SilhouetteMenu<Self, Image>::SetAllWhiteToFalse() {
    for (const Entry& entry : animalList) SetWhiteSprite(entry, false);
}

template <class Self, class Image> bool SilhouetteMenu<Self, Image>::FinishedGame() const {
    return std::ranges::all_of(animalList, &Entry::wasAccepted);
}

template <class Self, class Image> Routine SilhouetteMenu<Self, Image>::FadeInColor(size_t index) {
    SetWhiteSprite(animalList[index], false);
    for (float t : Kit::Blend(1, Ease::OutSine)) {
        animalList[index].animalShade->color = Kit::Mix(Kit::White * 0.5f, Kit::White, t);
        co_await NextFrame();
    }
    animalList[index].wasAccepted = true;
    MenuAppearance(false);
}

// A quick child places the pet before the menu has fully appeared; the older fade ends first, and is overdrawn till
// then.
template <class Self, class Image> void SilhouetteMenu<Self, Image>::MenuAppearance(bool value) {
    StartRoutine(MenuFader(value));
}

template <class Self, class Image> Routine SilhouetteMenu<Self, Image>::MenuFader(bool value) {
    if (value) OnAppearing();
    Ref<Image> background = Owner().template Get<Image>();
    Color begin = background ? background->color : Kit::White;
    for (float t : Kit::Blend(1.69f, Ease::InOutSine)) {
        if (background) background->color = Kit::Mix(begin, Kit::WithAlpha(Kit::White, value ? 1 : 0), t);
        for (Entry& entry : animalList)
            if (entry.animalShade) entry.animalShade->color.a = value ? t : 1 - t;
        co_await NextFrame();
    }
    if (value || !miniGame) co_return;
    miniGame->SetSpriteWithHole();
    if (FinishedGame()) OnFinished();
}

template <class Self, class Image> void SilhouetteMenu<Self, Image>::ResetMiniGame() {
    OnReset();
    for (Entry& entry : animalList) {
        if (entry.animalShade) entry.animalShade->color = {0, 0, 0, 1};
        entry.wasAccepted = false;
    }
    SetAllWhiteToFalse();
    SetActive(false);
}

template <class Self, class Image> void SilhouetteMenu<Self, Image>::Entry::Describe(TypeBuilder<Entry>& type) {
    type.Name("Game", Self::EntryName);
    type.Field("animalShade", &Entry::animalShade);
    type.Field("animalWhite", &Entry::animalWhite);
    type.Field("animalName", &Entry::animalName);
    type.Field("wasAccepted", &Entry::wasAccepted);
}

template <class Self, class Image> void SilhouetteMenu<Self, Image>::DescribeMenu(TypeBuilder<Self>& type) {
    type.Field("miniGame", &Self::miniGame);
    type.Field("animalList", &Self::animalList);
    type.Event("MenuFadeOut", &Self::MenuFadeOut);
    type.Method("AcceptAnimal", &Self::AcceptAnimal);
    type.Method("SetAllWhiteToFalse", &Self::SetAllWhiteToFalse);
    type.Method("MenuAppearance", &Self::MenuAppearance);
    type.Method("FinishedGame", &Self::FinishedGame);
    type.Method("ResetMiniGame", &Self::ResetMiniGame);
}

template class SilhouetteMenu<ZDCFairyMiniGameMenu, SpriteRenderer>;
template class SilhouetteMenu<ZDCFairyMiniGameMenu1, Picture>;
template struct Registered<ZDCFairyMiniGameMenu::SpriteRendererWithColor>;
template struct Registered<ZDCFairyMiniGameMenu1::ImageWithColor>;
