namespace Pelwick.Gameplay;

/// <summary>The setting for how the game fills the screen: a full screen on a desktop, the wide layout on a phone.</summary>
public static class ScreenSwitch
{
    private const float LookSeconds = 0.25f;

    public static void Bind(AuthoredToggleView view, Text title, Text description)
    {
        if (ReleaseViewport.MobilePlatform)
        {
            title.Content = "宽屏适配";
            description.Content = "开启后适应屏幕宽度，关闭使用标准布局";
            view.Bind(Preferences.GetInt(ReleaseViewport.CompatibleLayoutKey) == 0,
                wide => Preferences.SetInt(ReleaseViewport.CompatibleLayoutKey, wide ? 0 : 1));
            return;
        }
        title.Content = "全屏显示";
        description.Content = "切换窗口或全屏模式";
        view.Run(FollowWindow(view));
    }

    /// <summary>The system may change it while the switch is in sight.</summary>
    private static IEnumerator FollowWindow(AuthoredToggleView view)
    {
        while (true)
        {
            view.Bind(Screen.FullScreen, full => Screen.FullScreen = full);
            yield return Wait.RealSeconds(LookSeconds);
        }
    }
}
