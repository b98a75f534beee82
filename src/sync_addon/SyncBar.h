#pragma once

#include <memory>

#include <QWidget>

#include "com/api.h"
#include "include/transfer_types.h"

namespace Ui {
class syncBar;
}

// Shows what is being transferred and how far, or why the transfer has ended.
class KV_API SyncBar : public QWidget {
    Q_OBJECT

public:
    enum Kind { Banks, Synchronization };

    SyncBar(Kind kind, QWidget* parent);
    ~SyncBar() override;

    void setDetail(const QString& text);          // what is on its way, behind "Sending"
    void setFeature(int feature, bool voiceMode); // the same, for a step of a synchronisation
    void setSending(bool sending);                // false: receiving
    void setNotice(const QString& text);          // text before a transfer begins
    Bulk::Error error() const { return m_error; }

public slots:
    void setPercent(int percent);
    void setError(Bulk::Error error); // Sets the bar to 0 %, also with NoError.

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    void refresh();

    const std::unique_ptr<Ui::syncBar> m_form;
    const QColor m_fillColor;
    QString m_strip;
    QString m_action;
    QString m_detail;
    QString m_notice;
    int m_percent = 0;
    Bulk::Error m_error = Bulk::NoError;
};
