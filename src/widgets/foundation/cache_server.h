#pragma once

#include <map>

#include <QPixmap>
#include <QString>

#include "com/api.h"

// What buttons with the same name have in common.
struct TCachedData {
    QPixmap picture;
};

// A container of widgets that derives from it lets the buttons in it share their pictures.
class KV_API TCacheServer {
public:
    // Answers what the first button of that name with a picture has brought.
    const TCachedData& share(const QString& name, const TCachedData& data)
    {
        TCachedData& shared = m_data[name];
        if (shared.picture.isNull())
            shared = data;
        return shared;
    }

protected:
    virtual ~TCacheServer() = default;

private:
    std::map<QString, TCachedData> m_data;
};
