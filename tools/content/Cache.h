#pragma once
#include <filesystem>
#include <functional>
#include <string>
#include <vector>

/// What the steps of earlier builds made, by a hash of their inputs. It lies outside the work tree, in
/// `$XDG_CACHE_HOME/playhouse/content`, and any number of builds and threads may use it at once.
class Cache {
public:
    /// `tools` stands for all that does the work: with another text nothing old is used.
    explicit Cache(const std::string& tools);

    /// The folder of files that `make` writes for these inputs. It runs only when no build has run it before; when
    /// another is at it, this one waits. A step that throws or is killed leaves no result.
    std::filesystem::path Get(const std::vector<std::string>& inputs,
                              const std::function<void(const std::filesystem::path&)>& make) const;

    /// Deletes what no build has asked for in two weeks.
    void Trim() const;

private:
    std::filesystem::path folder;
    std::string toolsHash;
};
