#pragma once
#include <algorithm>
#include <string>
#include <vector>
#include "engine/scene/Component.h"
#include "engine/scene/RoutineHandle.h"
#include "game/characters/CharacterTypes.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/testpanel/wardrobes/AutoTestCopies.h"

/// What the two wardrobe pages share: they list the scene's wearables of one category and its wearers, and put a
/// copy of the chosen item on a copy of the chosen wearer. The originals are never touched.
class AutoTestWardrobe : public Component {
public:
    static constexpr const char* personName = "___ AUTOTEST PERSON ___";
    static constexpr const char* itemName = "___ AUTOTEST ITEM ___";

    Ref<Label> title;
    Ref<Transform> parent;                // of the item rows
    Ref<SceneObject> rowTemplate;         // its first child holds the picture
    std::vector<Ref<Toggle>> tglFilters;  // the first four body types
    Ref<Dropdown> ddnFilters, ddnPersons;
    std::vector<Ref<Button>> btnItems;           // previous, next
    std::vector<Ref<Button>> btnPersons;         // previous, next, stand, sit
    std::vector<Ref<Button>> btnSlideshow;       // play, stop
    Ref<Dropdown> ddnSlideShow0, ddnSlideShow1;  // the mode for living wearers, and for mannequins
    Ref<Slider> sldSlideshow;                    // further right is faster
    Ref<SceneObject> playingSlideshowGO;

    int person = 0, item = 0;
    std::string type;  // the category
    std::vector<Ref<ZDDraggableObject>> items;
    std::vector<Ref<SpriteRenderer>> renderers;  // their thumbnails
    Ref<SceneObject> personGO;
    bool playing = false;

    void LoadItems(const std::string& category);
    void LoadCharacters();
    void SelectItem(int index);  // past either end comes the other
    void SelectPerson(int index);
    void AdvanceItem(int step) { SelectItem(item + step); }
    void AdvancePerson(int step) { SelectPerson(person + step); }
    void SpawnItem(int index);
    void SpawnPerson(int index);
    virtual void StateCharacters(CharState state) = 0;
    void SlideShow(bool play);
    static void EmptySocket(ZDSocket* socket);  // destroys what it holds

    /// Those of all loaded scenes, by name and without the copies.
    template <class T> static std::vector<Ref<T>> GetSortedComponentList() {
        std::vector<Ref<T>> all = ZDUtilities::FindAllComponentsOfType<T>();
        std::erase_if(all, [](const Ref<T>& each) { return AutoTestCopies::IsCopy(each->Owner()); });
        std::ranges::stable_sort(all, {}, [](const Ref<T>& each) { return each->Owner().name; });
        return all;
    }

protected:
    /// Where an item goes on the wearer's copy. The `twin` holds the other half of a pair, or the hat that no wig fits
    /// under.
    struct Target {
        Ref<ZDSocket> socket, twin;
    };

    virtual void ListItems() = 0;
    virtual bool ListWearers() = 0;  // false: they are mannequins
    virtual void Adopt(SceneObject& copy) = 0;
    virtual Target FindTarget() = 0;
    virtual void AfterDressing(ZDDraggableObject& thing, ZDSocket& socket) {}
    virtual Routine YSlideShow() = 0;

    void AddItem(const Component& wearable, Ref<SpriteRenderer> thumbnail);
    template <class T> void AddWearers(std::vector<Ref<T>>& list) {
        std::erase_if(list, [this](const Ref<T>& each) { return !PassesToggles(static_cast<int>(each->bodyType)); });
        for (const Ref<T>& each : list) wearers.emplace_back(&each->Owner());
    }
    void AllowToggle(int index, bool isAllowed);
    float SecondsBetweenSlides() const;

    void Start() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    AutoTestCopies copies;
    std::vector<Ref<SceneObject>> wearers;
    RoutineHandle sliding, blinking;
    Ref<SceneObject> comingPerson, comingItem;  // copies in the frame between their making and their use

    bool PassesToggles(int bodyType) const;
    void FilterBool(bool) { LoadCharacters(); }
    void FilterInt(int) { LoadCharacters(); }
    void PersonChosen(int index);
    void DestroyCopies() { copies.DestroyAllBut(nullptr); }
    void Reload() { LoadItems(type); }

    Routine YListItems();
    Routine YSpawnPerson();
    Routine YSpawnItem();
    Routine YBlink();

    static void Describe(TypeBuilder<AutoTestWardrobe>& type);
    friend TypeAccess;
};
