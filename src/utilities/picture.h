#pragma once

#include <utility>

#include <QPixmap>

#include "com/api.h"

// A picture such as ":/img/common/cukv_fkb_s.png", sharp on every screen: beside it lies the same picture at
// twice the size, "...@2x.png", which is taken where the screen shows more than one pixel for one of ours.
// Widgets therefore compute with logical sizes, never with picture pixels. Null when there is none.
//
// The program's strips lie in its libraries as they are painted, so the system loads only what is shown of them.
KV_API QPixmap picture(const QString& name);

// Pictures are kept for a while, because many are shown again soon. This drops one that is not.
KV_API void forgetPicture(const QString& name);

// The program's window shows this picture from the beginning until the editor's first window is there.
inline constexpr char startPicture[] = ":/img/common/cukv_startup.png";

// A picture that may be known by its name only, until somebody wants to see it.
class LazyPicture {
public:
    void operator=(const QPixmap& pixmap)
    {
        m_pixmap = pixmap;
        m_name.clear();
    }
    void operator=(const QString& name)
    {
        m_pixmap = {};
        m_name = name;
    }

    const QPixmap& pixmap() const
    {
        if (!m_name.isEmpty())
            m_pixmap = picture(std::exchange(m_name, {}));
        return m_pixmap;
    }

private:
    mutable QPixmap m_pixmap;
    mutable QString m_name;
};
