#pragma once

#include <utility>

#include <QPixmap>

#include "com/api.h"

// Loads a picture such as ":/img/common/cukv_fkb_s.png". On a screen that magnifies, it loads the picture of twice the
// size, "...@2x.png", so that it is sharp. Widgets must compute with logical sizes, never with picture pixels. Null:
// there is no such picture.
//
// The program's libraries have strips uncompressed, so that the system reads only the parts from the disk that are
// shown.
KV_API QPixmap picture(const QString& name);

// Drops a picture that won't be shown again soon. The others stay in memory for a while.
KV_API void forgetPicture(const QString& name);

// The program's window shows this picture from the beginning until the editor's first window is there.
inline constexpr char startPicture[] = ":/img/common/cukv_startup.png";

// A picture that is loaded at the first call of pixmap().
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
