#include "genericeditor/gui_thread.h"

#include <chrono>
#include <future>
#include <memory>

void GuiThread::postAndWait(std::function<void()> call)
{
    const auto done = std::make_shared<std::promise<void>>();
    std::future<void> ended = done->get_future();
    post([call = std::move(call), done] {
        call();
        done->set_value();
    });
    ended.wait_for(std::chrono::seconds(10));
}
