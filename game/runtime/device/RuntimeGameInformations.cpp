#include "game/runtime/device/RuntimeGameInformations.h"
#include <algorithm>
#include "engine/core/Date.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Assets.h"

Ref<RuntimeGameInformations> RuntimeGameInformations::Instance() {
    static Ref<RuntimeGameInformations> instance;
    if (!instance) instance = Assets::Load<RuntimeGameInformations>(assetName);
    return instance;
}

Date RuntimeGameInformations::BuildDate() const { return Date::FromBinary(buildDate); }
void RuntimeGameInformations::DefaultSizedButton() { buildDate = Date::Now().ToBinary(); }

std::string RuntimeGameInformations::OS() { return "A"; }

// "Android OS 11 / API-30" is version "11".
std::string RuntimeGameInformations::OSVersion() {
    std::string os = Device::Current().os;
    const std::string mark = "Android OS ";
    size_t start = os.find(mark), slash = os.find('/');
    if (start == std::string::npos || slash == std::string::npos || slash < 1) return os;
    os = os.substr(0, slash - 1);
    return os.erase(start, mark.size());
}

const RuntimeGameInformations::CrossPromoBalloon* RuntimeGameInformations::Find(std::string_view packageName) const {
    auto found = std::find_if(balloonObjects.begin(), balloonObjects.end(),
                              [&](const auto& each) { return each.packageName == packageName; });
    return found == balloonObjects.end() ? nullptr : &*found;
}

Ref<Sprite> RuntimeGameInformations::GetGameIcon(std::string_view packageName) const {
    const CrossPromoBalloon* balloon = Find(packageName);
    return balloon ? balloon->gameIcon : nullptr;
}
std::string RuntimeGameInformations::GetTranslateName(std::string_view packageName) const {
    const CrossPromoBalloon* balloon = Find(packageName);
    return balloon ? balloon->gameTranslatedName : "";
}
bool RuntimeGameInformations::IdentifierExists(std::string_view packageName) const { return Find(packageName); }
std::string RuntimeGameInformations::GetIOSAppID(std::string_view packageName) const {
    const CrossPromoBalloon* balloon = Find(packageName);
    return balloon ? balloon->iosAppId : "";
}
std::string RuntimeGameInformations::GetAmazonAppID(std::string_view packageName) const {
    const CrossPromoBalloon* balloon = Find(packageName);
    return balloon ? balloon->amazonAppId : "";
}
std::string RuntimeGameInformations::GetHuaweiAppID(std::string_view packageName) const {
    const CrossPromoBalloon* balloon = Find(std::string(packageName) + ".huawei");
    return balloon ? balloon->huaweiAppId : "";
}

void RuntimeGameInformations::CrossPromoBalloon::Describe(TypeBuilder<CrossPromoBalloon>& type) {
    type.Name("Game", "RuntimeGameInformations+CrossPromoBalloon");
    type.Field("packageName", &CrossPromoBalloon::packageName);
    type.Field("gameIcon", &CrossPromoBalloon::gameIcon);
    type.Field("gameTranslatedName", &CrossPromoBalloon::gameTranslatedName);
    type.Field("iosAppId", &CrossPromoBalloon::iosAppId);
    type.Field("amazonAppId", &CrossPromoBalloon::amazonAppId);
    type.Field("huaweiAppId", &CrossPromoBalloon::huaweiAppId);
}
template struct Registered<RuntimeGameInformations::CrossPromoBalloon>;

void RuntimeGameInformations::Describe(TypeBuilder<RuntimeGameInformations>& type) {
    type.Name("Game", "RuntimeGameInformations");
    type.Base<Asset>();
    type.Field("gameName", &RuntimeGameInformations::gameName);
    type.Field("loadingScreenMainSprite", &RuntimeGameInformations::loadingScreenMainSprite);
    type.Field("balloonObjects", &RuntimeGameInformations::balloonObjects);
    type.Field("buildDate", &RuntimeGameInformations::buildDate);
}
template struct Registered<RuntimeGameInformations>;
