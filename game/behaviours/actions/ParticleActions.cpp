#include "engine/animation/StateMachine.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "game/behaviours/actions/InstantAction.h"
#include "game/kit/Objects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

// Machine actions that start and stop particles.
namespace {

/// Plays the effect that a particle helper has made. With an empty variable it takes the first helper below.
class ParticleSystemPlayInstantiated : public InstantAction {
public:
    Var<Ref<Object>> instantiator, storeParticleSystem;
    Var<Ref<SceneObject>> storeSceneObject;

    static void Describe(TypeBuilder<ParticleSystemPlayInstantiated>& type) {
        type.Name("Game", "ParticleSystemPlayInstantiated");
        type.Base<InstantAction>();
        type.Field("instantiator", &ParticleSystemPlayInstantiated::instantiator);
        type.Field("storeParticleSystem", &ParticleSystemPlayInstantiated::storeParticleSystem);
        type.Field("storeSceneObject", &ParticleSystemPlayInstantiated::storeSceneObject);
    }

protected:
    void Act() override {
        auto helper = As<ZDEInstantiateParticleSystem>(instantiator.Get());
        if (!helper) helper = Owner().Below<ZDEInstantiateParticleSystem>();
        Ref<ParticleSystem> system = helper ? helper->ParticleSystem() : nullptr;
        storeParticleSystem.Set(system);
        if (!system)
            return Log::Info("ParticleSystemPlayInstantiated: ParticleSystem of ZDEInstantiateParticleSystem is null!",
                             &Machine());
        system->Play();
        storeSceneObject.Set(&system->Owner());
    }
};

/// Plays or stops the system in a variable. With an empty one it does not finish.
class ParticleSystemDirectControl : public StateAction {
public:
    Var<Ref<Object>> particleSystem;
    Var<bool> doPlay, includeChilden = true;

    static void Describe(TypeBuilder<ParticleSystemDirectControl>& type) {
        type.Name("Game", "ParticleSystemDirectControl");
        type.Base<StateAction>();
        type.Field("particleSystem", &ParticleSystemDirectControl::particleSystem);
        type.Field("doPlay", &ParticleSystemDirectControl::doPlay);
        type.Field("includeChilden", &ParticleSystemDirectControl::includeChilden);
    }

protected:
    void Enter() override {
        Ref<ParticleSystem> system = As<ParticleSystem>(particleSystem.Get());
        if (!system) return;
        if (doPlay.Get()) system->Play(includeChilden.Get());
        else system->Stop(includeChilden.Get());
        Finish();
    }
};

class ParticleSystemPlayAll : public InstantAction {
public:
    ObjectTarget sceneObject;
    Var<bool> includeChilden = true;

    static void Describe(TypeBuilder<ParticleSystemPlayAll>& type) {
        type.Name("Game", "ParticleSystemPlayAll");
        type.Base<InstantAction>();
        type.Field("sceneObject", &ParticleSystemPlayAll::sceneObject);
        type.Field("includeChilden", &ParticleSystemPlayAll::includeChilden);
    }

protected:
    void Act() override {
        Ref<SceneObject> object = sceneObject.Get(*this);
        Kit::EachBelow<ParticleSystem>(object, Inactive::Skip, [&](ParticleSystem& system) {
            if (includeChilden.Get() || &system.Owner() == object) system.Play(false);
        });
    }
};

class ParticleSystemStop : public InstantAction {
public:
    ObjectTarget sceneObject;
    bool deleteParticles = false;  // off: those on their way run out
    Var<bool> playOnExit;

    static void Describe(TypeBuilder<ParticleSystemStop>& type) {
        type.Name("Game", "ParticleSystemStop");
        type.Base<InstantAction>();
        type.Field("sceneObject", &ParticleSystemStop::sceneObject);
        type.Field("deleteParticles", &ParticleSystemStop::deleteParticles);
        type.Field("playOnExit", &ParticleSystemStop::playOnExit);
    }

protected:
    void Act() override {
        _ps = ComponentOf<ParticleSystem>(sceneObject);
        if (!_ps) return;
        _ps->Stop();
        if (deleteParticles) _ps->Clear();
    }
    void Exit() override {
        if (_ps && playOnExit.Get()) _ps->Play();
    }

private:
    Ref<ParticleSystem> _ps;
};

}

template struct Registered<ParticleSystemPlayInstantiated>;
template struct Registered<ParticleSystemDirectControl>;
template struct Registered<ParticleSystemPlayAll>;
template struct Registered<ParticleSystemStop>;
