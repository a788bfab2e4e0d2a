#pragma once
#include <string>
#include "engine/scene/Asset.h"
#include "game/core/Engine.h"

/// The numbers by which a network knows the game's ad units. Only those for Android are used.
class AdKeyConfig : public Asset {
public:
    struct AdUnitKey {
        int64_t Android = 0, Ios = 0, Huawei = 0;

        int64_t& Key() { return Android; }
        static void Describe(TypeBuilder<AdUnitKey>& type);
    };

    int64_t Rewarded() const { return _rewarded.Android; }
    int64_t Interstitial() const { return _interstitial.Android; }
    int64_t Banner() const { return _banner.Android; }

private:
    AdUnitKey _rewarded, _interstitial, _banner;

    static void Describe(TypeBuilder<AdKeyConfig>& type);
    friend TypeAccess;
};

/// The keys of ad units, for a network that knows them by texts.
class AdKeyConfigString : public Asset {
public:
    struct AdUnitKey {
        std::string Android, Ios, Huawei;

        const std::string& Key() const { return Android; }
        static void Describe(TypeBuilder<AdUnitKey>& type);
    };

    const std::string& Rewarded() const { return _rewarded.Key(); }
    const std::string& RewardedInterstitial() const { return _rewardedInterstitial.Key(); }
    const std::string& Interstitial() const { return _interstitial.Key(); }
    const std::string& Banner() const { return _banner.Key(); }

private:
    AdUnitKey _rewarded, _rewardedInterstitial, _interstitial, _banner;

    static void Describe(TypeBuilder<AdKeyConfigString>& type);
    friend TypeAccess;
};
