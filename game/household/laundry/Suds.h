#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// Tumbles and cleans the `Laundry` in a drum for as long as its own object is active. It stands on what a washing
/// machine shows during a wash, so the machines need not know what they wash.
class Suds : public ZDBehaviour {
public:
    Ref<ZDSocket> drum;
    float seconds = 6;  // from dirty to clean
    float spin = -300;  // degrees a second

protected:
    void Update() override;

private:
    static void Describe(TypeBuilder<Suds>& type);
    friend TypeAccess;
};
