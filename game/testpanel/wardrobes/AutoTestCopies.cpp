#include "game/testpanel/wardrobes/AutoTestCopies.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/SaveFlags.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDShareItem.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/kit/Objects.h"
#include "game/menus/daily/ZDDayGiftItem.h"
#include "game/menus/gifts/ZDGiftItem.h"
#include "game/menus/locks/BaseUnlockButton.h"
#include "game/saving/statics/StaticSaverBase.h"

namespace {
template <class T> void RemoveAllBelow(SceneObject& copy) {
    Kit::EachBelow<T>(&copy, Inactive::Include, [](T& component) { DestroyNow(&component); });
}

void TakeIdentityAway(SceneObject& copy) {
    Kit::EachBelow<BaseUnlockButton>(&copy, Inactive::Include, [&](BaseUnlockButton& lock) {
        if (&lock.Owner() == &copy) DestroyNow(&lock);
        else DestroyNow(&lock.Owner());
    });
    RemoveAllBelow<ZDShareItem>(copy);
    RemoveAllBelow<StaticSaverBase>(copy);
    RemoveAllBelow<ZDGiftItem>(copy);
    RemoveAllBelow<ZDDayGiftItem>(copy);
    Kit::EachBelow<ZDIdentifier>(&copy, Inactive::Include, [](ZDIdentifier& identifier) { identifier.ID = 0; });
    Kit::EachBelow<ZDECharacterController>(
        &copy, Inactive::Include, [](ZDECharacterController& doll) { doll.addToMenu = doll.forcedHidden = false; });
}
}

bool AutoTestCopies::IsCopy(const SceneObject& object) {
    for (const Transform* place = &object.Place(); place; place = place->Parent())
        if (!IsSaved(place->Owner())) return true;
    return false;
}

SceneObject& AutoTestCopies::Make(const SceneObject& original, const std::string& name) {
    SceneObject& asleep = SceneObject::Create("Copying");  // below it, the copy can be changed before it wakes
    asleep.SetActive(false);
    const Vec3 view = Camera::Main()->Place().WorldPosition();
    SceneObject& copy = Copy(original, {view.x, view.y, 0}, {}, &asleep);
    copy.name = name;
    Kit::NeverSave(&copy);
    made.emplace_back(&copy);
    TakeIdentityAway(copy);
    Kit::EachBelow<ZDDraggableObject>(&copy, Inactive::Include, [&](ZDDraggableObject& thing) {
        Kit::NeverSave(&thing.Owner());
        made.emplace_back(&thing.Owner());
    });
    copy.SetActive(true);
    copy.Place().SetParent(nullptr);
    DestroyNow(&asleep);
    return copy;
}

void AutoTestCopies::DestroyAllBut(const SceneObject* wearer) {
    for (const Ref<SceneObject>& each : std::vector(made))
        if (each && !(wearer && ZDUtilities::IsChildOf(each->Place(), wearer->Place()))) DestroyNow(each);
    std::erase_if(made, [](const auto& each) { return !each; });
}
