#pragma once

#include <memory>
#include <optional>

// What was chosen last in a kind of window, for the next one. The add-on forgets it when it is initialised; a window
// may outlive the add-on.
template <class Selection> using KeptSelection = std::shared_ptr<std::optional<Selection>>;

template <class Selection> KeptSelection<Selection> nothingKept()
{
    return std::make_shared<std::optional<Selection>>();
}
