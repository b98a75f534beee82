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
    // Answers what the first button of that name has brought.
    const TCachedData& share(const QString& name, const TCachedData& data)
    {
        return m_data.try_emplace(name, data).first->second;
    }

protected:
    virtual ~TCacheServer() = default;

private:
    std::map<QString, TCachedData> m_data;
};
