#pragma once
#include <string>

namespace engine {
struct WebRequest;
}

/// Tells a server who is asking.
struct IWWWAuthorizer {
    virtual ~IWWWAuthorizer() = default;
    virtual void AddHeaderInfo(engine::WebRequest& request) const = 0;
    virtual std::string Account() const { return {}; }
};
