#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/SensitiveType.h"

/// A cloth with stains that `Suds` take out. In the hamper, or back from the bin, it is dirty again.
class Laundry : public ZDInteractive {
public:
    Ref<SpriteRenderer> stains;  // its alpha is how dirty the cloth is
    SensitiveType hamper;

    void Rinse(float share);

protected:
    void Start() override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;

private:
    void Soil(Object* sender);

    static void Describe(TypeBuilder<Laundry>& type);
    friend TypeAccess;
};
