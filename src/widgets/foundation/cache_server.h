#pragma once

#include <map>

#include <QPixmap>
#include <QString>

#include "com/api.h"

// What buttons with the same name share.
struct TCachedData {
    QPixmap picture;
};

// Derive a container of widgets from this class to let the buttons in it share their pictures.
class KV_API TCacheServer {
public:
    // Returns the data of the first button that had this name and a picture.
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
