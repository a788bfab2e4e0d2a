#pragma once
#include <string>
#include <vector>
#include "game/core/Engine.h"

struct MediationNetworkFlag {
    std::string Type;        // only stored
    std::string Key, Value;  // without a value it tells whether the app is for children

    static void Describe(TypeBuilder<MediationNetworkFlag>& type);
};

/// A network whose ads the mediation network passes on, and what it must be told.
class MediatedNetwork {
public:
    explicit MediatedNetwork(std::string name = "") : _name(std::move(name)) {}

    const std::string& Name() const { return _name; }
    const std::vector<MediationNetworkFlag>& Flags() const { return _flags; }
    void AddFlag(std::string type, std::string key, std::string value);
    void Integrate(bool childDirected) const;  // hands its flags to the mediation network's SDK

private:
    std::string _name;
    std::vector<MediationNetworkFlag> _flags;

    static void Describe(TypeBuilder<MediatedNetwork>& type);
    friend TypeAccess;
};

/// Tells a list of mediated networks what they must know before the mediation network starts.
class MediatedNetworkIntegrationHelper {
public:
    explicit MediatedNetworkIntegrationHelper(std::vector<MediatedNetwork> list) : networks(std::move(list)) {}

    void Integrate(bool childDirected) const;
    void Integrate(const MediatedNetwork& network, bool childDirected) const { network.Integrate(childDirected); }

private:
    std::vector<MediatedNetwork> networks;
};
