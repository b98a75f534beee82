#include "widgets/looks/knob.h"

#include "utilities/picture.h"

Knob::Knob(QWidget* parent) : CPopupDial(parent)
{
    setFont(QFont("CORDA KV font 7 Bold", 5));
    setTableId(5);
    setnSubImages(121);
    setPopupImage(picture(":/img/common/cukv_knb_pop_up.png"));
    setPopupLabelRect({22, 75, 51, 13});
    setPopupLabelColor({51, 254, 255});
}
