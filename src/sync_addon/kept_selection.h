#pragma once

#include <memory>
#include <optional>

// The last selection of a dialog, kept for the next time. The add-on forgets it when it is initialised. It is shared,
// since a window may outlive the add-on.
template <class Selection> using KeptSelection = std::shared_ptr<std::optional<Selection>>;

template <class Selection> KeptSelection<Selection> nothingKept()
{
    return std::make_shared<std::optional<Selection>>();
}
