#include "game/menus/stores/TorvaneButton.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/values/ScriptableValue.h"
#include "game/menus/stores/ITorvaneStoreHelper.h"
#include "game/menus/stores/SiblingApps.h"
#include "game/menus/stores/StoreListing.h"
#include "game/saving/ZDSaveManager.h"

void TorvaneButton::Start() { _iTorvaneStoreHelper = StoreListing::Select<ITorvaneStoreHelper>(Owner()); }

void TorvaneButton::OnPointerDown(Object* sender, Vec2 position) {
    ZDInteractive::OnPointerDown(sender, position);
    std::string identifier = _iTorvaneStoreHelper->ApplicationIdentifier();
    if (SiblingApps::LacksHub(identifier, *coreApp)) SiblingApps::OfferHub();
    else if (identifier != Device::Current().app && !_iTorvaneStoreHelper->IsTorvaneGameInstalled()) NotInstalled();
    else FadeComplete();
}

void TorvaneButton::NotInstalled() {
    SiblingApps::LeadToStore([helper = _iTorvaneStoreHelper] {
        if (helper) helper->OpenStoreLink();
    });
}

void TorvaneButton::FadeComplete() {
    ZDSharing::Instance().Save();
    ZDSaveManager& saves = *ZDSaveManager::Instance();
    saves.LastRoom->SetValue(goTo.RoomName);
    saves.LastRoomPercent->SetValue(0.5f);
    saves.commonData.showInFront = _iTorvaneStoreHelper->ApplicationIdentifier();
    saves.Save();
    if (_iTorvaneStoreHelper->IsTorvaneGameInstalled()) _iTorvaneStoreHelper->OpenTorvaneGame();
}

void TorvaneButton::Describe(TypeBuilder<TorvaneButton>& type) {
    type.Name("Game", "TorvaneButton");
    type.Base<ZDInteractive>();
    type.Field("goTo", &TorvaneButton::goTo);
    type.Field("coreApp", &TorvaneButton::coreApp);
    type.Method("Installed", &TorvaneButton::Installed);
    type.Method("NotInstalled", &TorvaneButton::NotInstalled);
    type.Method("SetSceneObjectActive", &TorvaneButton::SetSceneObjectActive);
}
template struct Registered<TorvaneButton>;
