#include "Recognition/ParallelWork.h"

#include <algorithm>
#include <atomic>
#include <thread>
#include <vector>

#include <sys/resource.h>
#include <unistd.h>

namespace duzedi {

bool doInParallel(std::size_t count, const std::function<bool(std::size_t)> &work)
{
    constexpr std::size_t mostThreads = 4;
    constexpr int politeness = 5;
    std::atomic<std::size_t> next = 0;
    std::atomic<bool> hasFailed = false;
    const auto worker = [&] {
        setpriority(PRIO_PROCESS, static_cast<id_t>(gettid()), politeness); // on Linux, of this thread only
        for (std::size_t index = next++; index < count && !hasFailed; index = next++) {
            if (!work(index))
                hasFailed = true;
        }
    };
    {
        const std::size_t threadCount =
            std::min({count, mostThreads, std::size_t{std::thread::hardware_concurrency()}});
        std::vector<std::jthread> threads;
        for (std::size_t index = 0; index < threadCount; ++index)
            threads.emplace_back(worker);
    }
    return !hasFailed;
}

}
