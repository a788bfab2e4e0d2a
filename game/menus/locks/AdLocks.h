#pragma once
#include "game/menus/locks/BaseUnlockAds.h"

// The kinds of lock that an ad opens. They differ in little but the time for which they stay open.

/// Stores nothing: what the ad earns is bound to its event.
class SpecialRoomUnlockButton : public BaseUnlockAds {
    static void Describe(TypeBuilder<SpecialRoomUnlockButton>& type);
    friend TypeAccess;
};

/// For a day. While there is no ad to watch, it is free.
class UnlockBalloonAds : public BaseUnlockAds {
protected:
    void RewardedAdShowedSuccessfully() override;
    void RefreshInteractState() override;

private:
    static void Describe(TypeBuilder<UnlockBalloonAds>& type);
    friend TypeAccess;
};

/// For a day.
class UnlockCharacterAds : public BaseUnlockAds {
public:
    Event<> OnCharacterAdsWatched;

protected:
    void RewardedAdShowedSuccessfully() override;

private:
    static void Describe(TypeBuilder<UnlockCharacterAds>& type);
    friend TypeAccess;
};

/// For good. Should it be locked again, whoever wears it keeps it on and can still take it off.
class UnlockClothAds : public BaseUnlockAds {
protected:
    void RewardedAdShowedSuccessfully() override;
    void Lock() override;

private:
    static void Describe(TypeBuilder<UnlockClothAds>& type);
    friend TypeAccess;
};

/// Until the next look for expired unlocks, ten seconds at most.
class UnlockGiftAds : public BaseUnlockAds {
protected:
    void RewardedAdShowedSuccessfully() override;
    void RewardedAdFailedToShow() override;

private:
    static void Describe(TypeBuilder<UnlockGiftAds>& type);
    friend TypeAccess;
};

/// For good.
class UnlockPetAds : public BaseUnlockAds {
protected:
    void RewardedAdShowedSuccessfully() override;

private:
    static void Describe(TypeBuilder<UnlockPetAds>& type);
    friend TypeAccess;
};

/// For good.
class UnlockPetCloth : public BaseUnlockAds {
protected:
    void RewardedAdShowedSuccessfully() override;

private:
    static void Describe(TypeBuilder<UnlockPetCloth>& type);
    friend TypeAccess;
};

/// For a second, and then until the next look for expired unlocks.
class UnlockRoombaAds : public BaseUnlockAds {
protected:
    void RewardedAdShowedSuccessfully() override;
    void RewardedAdFailedToShow() override;

private:
    static void Describe(TypeBuilder<UnlockRoombaAds>& type);
    friend TypeAccess;
};
