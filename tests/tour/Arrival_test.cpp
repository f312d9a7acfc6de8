#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "GameLayer/LayerModule/LoginLayer/CreateRoleLayer.h"
#include "GameLayer/LayerModule/LoginLayer/LoginView.h"
#include "GameLayer/LayerModule/LoginLayer/SelectServerView.h"
#include "tests/support/JavaHost.h"
#include "tests/tour/GameTour.h"

using namespace eng;

TEST_P(GameLook, LoginScreens) {
  run(1.1f);
  picture("login");
  tap(see("雄狮一区"));
  picture("login_servers");
  tap(see("登录"));
  picture("login_types");
  tap(see("邮箱登录"));
  tap(named("close"));
  run(0.5f);
  tap(any<MenuItemButton>());
  see("记住密码");
  picture("login_mail");
  tap(see("注册"));
  see("确认:");
  picture("login_register");
  tap(see("返回"));
  tap(named("close"));
  LoginView* view = any<LoginView>();
  view->selectLoginTypeClick();
  run(0.1f);
  picture("login_type_chooser");
  tap(Vec2{400, 20});
  view->addChild(SelectServerView::create(view), 3);
  run(0.1f);
  picture("login_server_chooser");
}
