#pragma once
#include <string>
#include <string_view>
#include <vector>
#include "engine/core/Ref.h"
#include "engine/scene/Asset.h"
#include "game/core/Engine.h"

/// What the app knows of itself and of its sister games.
class RuntimeGameInformations : public Asset {
public:
    static constexpr const char* assetName = "RuntimeGameInformations";

    struct CrossPromoBalloon {
        std::string packageName;
        Ref<Sprite> gameIcon;
        std::string gameTranslatedName;
        std::string iosAppId, amazonAppId, huaweiAppId;

        static void Describe(TypeBuilder<CrossPromoBalloon>& type);
    };

    std::string gameName;
    Ref<Sprite> loadingScreenMainSprite;
    std::vector<CrossPromoBalloon> balloonObjects;
    int64_t buildDate = 0;  // packed, see Date::ToBinary

    static Ref<RuntimeGameInformations> Instance();
    Date BuildDate() const;
    int64_t BinaryBuildDate() const { return buildDate; }
    void SetBinaryBuildDate(int64_t value) { buildDate = value; }
    void DefaultSizedButton();  // for designers: makes now the build date
    static std::string OS();    // always "A"
    static std::string OSVersion();

    // By package name. Without an entry: none, or an empty text.
    Ref<Sprite> GetGameIcon(std::string_view packageName) const;
    std::string GetTranslateName(std::string_view packageName) const;
    bool IdentifierExists(std::string_view packageName) const;
    std::string GetIOSAppID(std::string_view packageName) const;
    std::string GetAmazonAppID(std::string_view packageName) const;
    std::string GetHuaweiAppID(std::string_view packageName) const;  // its entry's name ends in ".huawei"

private:
    const CrossPromoBalloon* Find(std::string_view packageName) const;

    static void Describe(TypeBuilder<RuntimeGameInformations>& type);
    friend TypeAccess;
};
