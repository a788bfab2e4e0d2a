#include <atomic>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <exception>
#include <string_view>
#include <unistd.h>
#include "engine/core/Stopwatch.h"
#include "engine/core/Type.h"
#include "tests/fuzz/Damage.h"

// fuzz Records|Graphs|AssetFile|Indexes|Promotions|Bundles [--seconds N] [--times N] [--from N]
//
// Reads damaged saves and downloads. An error may come of it, or a part of the content; never a crash, a hang, or more
// memory than the file warrants. What goes wrong is named by its number: `--from NUMBER --times 1` does it again.

extern "C" {
int __sanitizer_install_malloc_and_free_hooks(void (*)(const volatile void*, size_t), void (*)(const volatile void*))
    __attribute__((weak));
size_t __sanitizer_get_allocated_size(const volatile void*) __attribute__((weak));
void __sanitizer_set_death_callback(void (*)()) __attribute__((weak));
void __sanitizer_set_report_fd(void*) __attribute__((weak));
}

namespace {
const char* kind = "";
long number = 0;
FILE* report = stderr;
std::atomic<int64_t> inUse = 0, most = 0;  // bytes of memory

void Tell() { std::fprintf(report, "It was: fuzz %s --from %ld --times 1\n", kind, number); }

void EndBySignal(int signal) {
    Tell();
    std::signal(signal, SIG_DFL);
    std::raise(signal);
}

/// The game has much to say about what it reads.
void SilenceLog() {
    int own = dup(STDERR_FILENO);
    report = fdopen(own, "w");
    setvbuf(report, nullptr, _IONBF, 0);
    if (__sanitizer_set_report_fd) __sanitizer_set_report_fd(reinterpret_cast<void*>(static_cast<intptr_t>(own)));
    if (!std::freopen("/dev/null", "w", stderr)) std::perror("/dev/null");
}

void WatchMemory() {
    if (!__sanitizer_install_malloc_and_free_hooks) return;
    __sanitizer_set_death_callback(Tell);
    __sanitizer_install_malloc_and_free_hooks(
        [](const volatile void*, size_t size) {
            int64_t now = inUse += static_cast<int64_t>(size);
            if (now > most) most = now;
        },
        [](const volatile void* memory) {
            if (memory) inUse -= static_cast<int64_t>(__sanitizer_get_allocated_size(memory));
        });
}
}

int main(int count, char** arguments) {
    long seconds = 0, times = 0;
    for (int i = 2; i + 1 < count; i += 2) {
        std::string_view option = arguments[i];
        (option == "--seconds" ? seconds : option == "--times" ? times : number) = std::atol(arguments[i + 1]);
    }
    kind = count > 1 ? arguments[1] : "";
    engine::Types::Complete();
    std::string_view name = kind;
    auto target = name == "Records"      ? Target::Records()
                  : name == "Graphs"     ? Target::Graphs()
                  : name == "AssetFile"  ? Target::AssetFile()
                  : name == "Indexes"    ? Target::Indexes()
                  : name == "Promotions" ? Target::Promotions()
                  : name == "Bundles"    ? Target::Bundles()
                                         : nullptr;
    if (!target || (!seconds && !times)) {
        std::fprintf(
            stderr,
            "usage: fuzz Records|Graphs|AssetFile|Indexes|Promotions|Bundles [--seconds N] [--times N] [--from N]\n");
        return 2;
    }
    for (const engine::Bytes& bytes : target->sound) target->Read(bytes);
    if (times != 1) SilenceLog();
    WatchMemory();
    for (int signal : {SIGABRT, SIGALRM}) std::signal(signal, EndBySignal);

    long first = number, refused = 0;
    engine::Stopwatch watch;
    for (; (!times || number < first + times) &&
           (!seconds || watch.Milliseconds() < 1000.0 * static_cast<double>(seconds));
         ++number) {
        std::minstd_rand chance(static_cast<unsigned>(number) * 48271u + 1);
        chance.discard(3);
        engine::Bytes damaged = Damage(target->sound[chance() % target->sound.size()], chance);
        bool isRefused = false;
        auto memoryToRead = [&] {
            int64_t before = inUse;
            most = before;
            alarm(20);
            try {
                target->Read(damaged);
            } catch (const std::exception&) {
                isRefused = true;
            }
            alarm(0);
            return most - before;
        };
        const int64_t warranted = (4 << 20) + 200 * static_cast<int64_t>(damaged.size());
        int64_t used = memoryToRead();
        // A table that all reads share may just have grown. What the file itself costs, it costs again.
        if (used > warranted) used = memoryToRead();
        refused += isRefused;
        if (used > warranted) {
            std::fprintf(report, "%zu bytes took %ld bytes of memory\n", damaged.size(), static_cast<long>(used));
            Tell();
            return 1;
        }
    }
    long read = number - first;
    std::printf("%ld damaged files, %ld of them refused\n", read, refused);
    if (times == 1) return 0;
    if (inUse > (64 << 20)) std::fprintf(report, "%ld bytes were left behind\n", static_cast<long>(inUse));
    return refused == 0 || refused == read || inUse > (64 << 20);
}
