#include "game/testpanel/wardrobes/AutoTestWardrobe.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/render/order/SortingLayers.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Objects.h"
#include "game/testpanel/AutoTestRows.h"

namespace {
int WrappedChoice(int index, size_t count) { return index < 0 ? int(count) - 1 : index >= int(count) ? 0 : index; }

void SortWearer(SceneObject& wearer, const char* layer, int order) {
    const Ref<SortingGroup> group = wearer.Get<SortingGroup>();
    if (!group) return;
    group->sortingLayer = SortingLayers::Number(layer);
    group->sortingOrder = order;
}

void HoldWearerStill(SceneObject& wearer) {
    const Ref<ZDPhysics> physics = wearer.Get<ZDPhysics>();
    if (!physics) return;
    physics->SetKinematic(true);
    physics->SetSimulated(false);
    Kit::Enable(physics->DraggableCollider(), false);
}
}

void AutoTestWardrobe::Start() {
    for (const auto& toggle : tglFilters) toggle->OnValueChanged.Add(this, &AutoTestWardrobe::FilterBool);
    ddnFilters->OnValueChanged.Add(this, &AutoTestWardrobe::FilterInt);
    ddnPersons->OnValueChanged.Add(this, &AutoTestWardrobe::PersonChosen);
    AutoTestRows::Bind(*btnItems.at(0), {this, &AutoTestWardrobe::AdvanceItem, -1});
    AutoTestRows::Bind(*btnItems.at(1), {this, &AutoTestWardrobe::AdvanceItem, 1});
    AutoTestRows::Bind(*btnPersons.at(0), {this, &AutoTestWardrobe::AdvancePerson, -1});
    AutoTestRows::Bind(*btnPersons.at(1), {this, &AutoTestWardrobe::AdvancePerson, 1});
    AutoTestRows::Bind(*btnPersons.at(2), {this, &AutoTestWardrobe::StateCharacters, CharState::Standing});
    AutoTestRows::Bind(*btnPersons.at(3), {this, &AutoTestWardrobe::StateCharacters, CharState::Sitting});
    AutoTestRows::Bind(*btnSlideshow.at(0), {this, &AutoTestWardrobe::SlideShow, true});
    AutoTestRows::Bind(*btnSlideshow.at(1), {this, &AutoTestWardrobe::SlideShow, false});
}

// A save must not meet a copy, and a load replaces everything that is listed.
void AutoTestWardrobe::OnEnabled() {
    SlideShow(false);
    ZDSharing::Instance().onBeforeSave.Add(this, &AutoTestWardrobe::DestroyCopies);
    ZDSharing::Instance().onAfterLoad.Add(this, &AutoTestWardrobe::Reload);
}

void AutoTestWardrobe::OnDisabled() {
    ZDSharing::Instance().onBeforeSave.Remove(this, &AutoTestWardrobe::DestroyCopies);
    ZDSharing::Instance().onAfterLoad.Remove(this, &AutoTestWardrobe::Reload);
    DestroyCopies();
}

// ---- the lists

void AutoTestWardrobe::LoadItems(const std::string& category) {
    type = category;
    items.clear();
    renderers.clear();
    for (int i = 0; i < std::ssize(tglFilters); ++i) AllowToggle(i, true);
    ListItems();
    SlideShow(false);
    StopRoutines();
    StartRoutine(YListItems());
    SelectItem(item);
    LoadCharacters();
}

void AutoTestWardrobe::AddItem(const Component& wearable, Ref<SpriteRenderer> thumbnail) {
    const auto thing = wearable.Owner().Get<ZDDraggableObject>();
    if (!thing) return;
    items.push_back(thing);
    renderers.push_back(thumbnail ? thumbnail : wearable.Owner().Below<SpriteRenderer>(Inactive::Include));
}

Routine AutoTestWardrobe::YListItems() {
    constexpr float LargestNativeHeight = 90;
    AutoTestRows::Clear(*parent);
    for (int i = 0; i < std::ssize(items); ++i) {
        if (!items[i]) continue;
        SceneObject& row = AutoTestRows::Add(*rowTemplate, *parent, "Item" + std::to_string(i));
        AutoTestRows::SetText(row, items[i]->Owner().name);
        AutoTestRows::Bind(*row.Get<Button>(), {this, &AutoTestWardrobe::SelectItem, i});
        Picture& picture = AutoTestRows::PictureOf(row);
        picture.keepAspect = true;
        if (renderers[i]) picture.sprite = renderers[i]->sprite, picture.color = renderers[i]->color;
        picture.color.a = 1;
        if (picture.sprite && picture.sprite->rectangle.height < LargestNativeHeight) picture.SetNativeSize();
        co_await NextFrame();
    }
}

void AutoTestWardrobe::AllowToggle(int index, bool isAllowed) {
    tglFilters.at(index)->interactable = isAllowed;
    tglFilters[index]->Owner().SetActive(isAllowed);
}

bool AutoTestWardrobe::PassesToggles(int bodyType) const {
    constexpr int ToggledTypes = 4;
    return bodyType >= ToggledTypes || (tglFilters.at(bodyType)->interactable && tglFilters[bodyType]->IsOn());
}

void AutoTestWardrobe::LoadCharacters() {
    wearers.clear();
    const bool areLiving = ListWearers();
    std::vector<std::string> names;
    for (const auto& wearer : wearers) names.push_back(wearer->name);
    ddnPersons->SetOptions(names);
    SelectPerson(person);
    btnPersons.at(2)->interactable = btnPersons.at(3)->interactable = areLiving;
    ddnSlideShow0->Owner().SetActive(areLiving);
    ddnSlideShow1->Owner().SetActive(!areLiving);
}

// ---- choosing

void AutoTestWardrobe::SelectItem(int index) {
    if (!wearers.empty() && !items.empty()) SpawnItem(WrappedChoice(index, items.size()));
}

void AutoTestWardrobe::SelectPerson(int index) {
    if (wearers.empty()) return;
    SpawnPerson(WrappedChoice(index, wearers.size()));
    ddnPersons->SetValue(person);
}

void AutoTestWardrobe::PersonChosen(int index) {
    if (index != person) SpawnPerson(index);
}

void AutoTestWardrobe::SpawnPerson(int index) {
    person = index;
    StartRoutine(YSpawnPerson());
}

void AutoTestWardrobe::SpawnItem(int index) {
    item = index;
    StartRoutine(YSpawnItem());
}

// The new copy stands behind the room for its first frame, in which it puts its clothes on; then it replaces the old.
Routine AutoTestWardrobe::YSpawnPerson() {
    if (!wearers.at(person)) co_return;
    const Ref<SceneObject> copy = comingPerson = &copies.Make(*wearers[person], personName);
    HoldWearerStill(*copy);
    SortWearer(*copy, "Default", -30000);
    Adopt(*copy);
    StateCharacters(CharState::Standing);
    co_await NextFrame();

    if (!copy || copy != comingPerson) co_return;  // a later one has overtaken it, and will clear it away
    SortWearer(*copy, "S_DRAGGABLE", 32000);
    personGO = copy;
    HoldWearerStill(*copy);
    copies.DestroyAllBut(copy);
}

Routine AutoTestWardrobe::YSpawnItem() {
    if (!personGO || !items.at(item)) co_return;
    const Ref<SceneObject> copy = comingItem = &copies.Make(items[item]->Owner(), itemName);
    co_await NextFrame();

    if (!copy || copy != comingItem) co_return;
    if (const Target target = FindTarget(); target.socket) {
        EmptySocket(target.socket);
        EmptySocket(target.twin);
        const auto thing = copy->Get<ZDDraggableObject>();
        thing->SetWorldPosition(target.socket->WorldPosition());
        if (target.socket->Receive(thing) && thing) AfterDressing(*thing, *target.socket);
    }
    // What was refused, or was pushed off by it, would fall into the room.
    if (comingPerson == personGO) copies.DestroyAllBut(personGO);
}

void AutoTestWardrobe::EmptySocket(ZDSocket* socket) {
    if (!socket || socket->Count() == 0) return;
    const std::vector<Ref<ZDDraggableObject>> held = socket->DraggablesList();
    socket->DiscardAll();
    for (const auto& thing : held)
        if (thing) Destroy(&thing->Owner());
}

// ---- the slideshow

void AutoTestWardrobe::SlideShow(bool play) {
    StopRoutine(sliding);
    StopRoutine(blinking);
    playing = play;
    playingSlideshowGO->SetActive(false);
    btnSlideshow.at(0)->Owner().SetActive(!play);
    btnSlideshow.at(1)->Owner().SetActive(play);
    if (!play) return;
    sliding = StartRoutine(YSlideShow());
    blinking = StartRoutine(YBlink());
}

float AutoTestWardrobe::SecondsBetweenSlides() const { return sldSlideshow->Maximum() - sldSlideshow->Value(); }

Routine AutoTestWardrobe::YBlink() {
    while (playing) {
        playingSlideshowGO->SetActive(!playingSlideshowGO->IsActive());
        co_await Seconds(playingSlideshowGO->IsActive() ? 0.5f : 0.2f);
    }
}

void AutoTestWardrobe::Describe(TypeBuilder<AutoTestWardrobe>& type) {
    type.Name("Game", "AutoTestWardrobe");
    type.Base<Component>();
    type.Field("title", &AutoTestWardrobe::title);
    type.Field("parent", &AutoTestWardrobe::parent);
    type.Field("template", &AutoTestWardrobe::rowTemplate);
    type.Field("tglFilters", &AutoTestWardrobe::tglFilters);
    type.Field("ddnFilters", &AutoTestWardrobe::ddnFilters);
    type.Field("btnItems", &AutoTestWardrobe::btnItems);
    type.Field("btnPersons", &AutoTestWardrobe::btnPersons);
    type.Field("ddnPersons", &AutoTestWardrobe::ddnPersons);
    type.Field("btnSlideshow", &AutoTestWardrobe::btnSlideshow);
    type.Field("ddnSlideShow0", &AutoTestWardrobe::ddnSlideShow0);
    type.Field("ddnSlideShow1", &AutoTestWardrobe::ddnSlideShow1);
    type.Field("sldSlideshow", &AutoTestWardrobe::sldSlideshow);
    type.Field("playingSlideshowGO", &AutoTestWardrobe::playingSlideshowGO);
    type.Field("person", &AutoTestWardrobe::person);
    type.Field("item", &AutoTestWardrobe::item);
    type.Field("items", &AutoTestWardrobe::items);
    type.Field("renderers", &AutoTestWardrobe::renderers);
    type.Field("personGO", &AutoTestWardrobe::personGO);
    type.Field("playing", &AutoTestWardrobe::playing);
    type.Method("SelectItem", &AutoTestWardrobe::SelectItem);
    type.Method("SelectPerson", &AutoTestWardrobe::SelectPerson);
    type.Method("AdvanceItem", &AutoTestWardrobe::AdvanceItem);
    type.Method("AdvancePerson", &AutoTestWardrobe::AdvancePerson);
    type.Method("StateCharacters", &AutoTestWardrobe::StateCharacters);
    type.Method("SlideShow", &AutoTestWardrobe::SlideShow);
}
template struct Registered<AutoTestWardrobe>;
