#include "notice/CNoticeModel.h"

#include "net/CNetwork.h"

void CNoticeModel::start() {
    WebPopup::start();
    loadUrl(CNetwork::NOTICE_URL() + "Notice/noticeList");
}
