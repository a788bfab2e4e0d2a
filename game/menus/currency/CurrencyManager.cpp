#include "game/menus/currency/CurrencyManager.h"
#include <sstream>
#include "engine/core/TypeBuilder.h"
#include "engine/device/Files.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/frame/StartUp.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/menus/currency/CurrencyType.h"
#include "game/menus/unlocks/SmallFiles.h"
#include "game/serialization/files/AppFileInterface.h"
#include "game/serialization/files/SimpleFileInterface.h"

static const bool isCurrencyManagerMade = StartUp::BeforeFirstScene(0, CurrencyManager::AutoInitialize);

void CurrencyManager::AutoInitialize() {
    if (_instance) return;
    SceneObject& holder = SceneObject::Create("CurrencyManager");
    Scenes::Preserve(holder);
    _instance = &holder.Add<CurrencyManager>();
}

void CurrencyManager::Wake() {
    _localFileInterface = std::make_shared<SimpleFileInterface>(Files::Persistent());
    AppFileInterface::FileInterfaceChanged.Add(this, &CurrencyManager::AppFileInterface_FileInterfaceChanged);
    CurrencyType::Database().ObjectAdded.Add(this, &CurrencyManager::Database_ObjectAdded);
    CurrencyType::Database().ObjectRemoved.Add(this, &CurrencyManager::Database_ObjectRemoved);
    CheckLoadedObjects();
    ZDSharing::Instance().onAfterLoad.Add(this, &CurrencyManager::CheckLoadedObjects);
}

void CurrencyManager::CheckLoadedObjects() {
    for (const auto& currency : CurrencyType::Database().GetObjects()) Database_ObjectAdded(currency);
}

void CurrencyManager::Database_ObjectAdded(CurrencyType* currency) {
    currency->OnAmountChanged.AddOnce(this, &CurrencyManager::CurrencyChanged);
    LoadObject(*currency);
}

void CurrencyManager::Database_ObjectRemoved(CurrencyType* currency) {
    currency->OnAmountChanged.Remove(this, &CurrencyManager::CurrencyChanged);
}

void CurrencyManager::AppFileInterface_FileInterfaceChanged(IFileInterface* newInterface) {
    if (newInterface) CheckLoadedObjects();
}

// An amount that differs is a change like any other and is written back: so the app's own file follows the shared one.
void CurrencyManager::LoadObject(CurrencyType& currency) {
    if (currency.IsShared() && TryToRead(AppFileInterface::FileInterface().get(), currency)) return;
    TryToRead(_localFileInterface.get(), currency);
}

void CurrencyManager::CurrencyChanged(CurrencyType* currency, int) {
    if (currency->IsShared()) SaveCurrency(AppFileInterface::FileInterface().get(), *currency);
    SaveCurrency(_localFileInterface.get(), *currency);
}

bool CurrencyManager::TryToRead(IFileInterface* fileInterface, CurrencyType& currency) {
    int32_t amount = 0;
    auto parse = [&](const Bytes& content) {
        std::istringstream text(ToText(content));
        char more;
        return text >> amount && !(text >> more);
    };
    if (!SmallFiles(fileInterface, dirName).Read(currency.GUID(), parse)) return false;
    currency.SetAmount(amount);
    return true;
}

void CurrencyManager::SaveCurrency(IFileInterface* fileInterface, const CurrencyType& currency) {
    std::string text = std::to_string(currency.Amount());
    SmallFiles(fileInterface, dirName).Write(currency.GUID(), std::as_bytes(std::span(text)));
}

void CurrencyManager::Describe(TypeBuilder<CurrencyManager>& type) {
    type.Name("Game", "CurrencyManager");
    type.Base<Component>();
    type.NeverSaved();
}
template struct Registered<CurrencyManager>;
