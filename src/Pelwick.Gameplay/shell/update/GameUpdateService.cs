namespace Pelwick.Gameplay;

/// <summary>Tells the player what is new in this version and whether there is a newer one.</summary>
public class GameUpdateService : Component
{
    private const string LastAnnouncementKey = "LastAnnouncementVersion";

    private const string CurrentReleaseNotes =
        "卖瓜可向有瓜角色给瓜，两项效果每个出牌阶段各限一次\n" +
        "化作沥青受到伤害后摸一张牌；冰霜行者失去技能时摸一张牌\n" +
        "Veviravuzu新增全屏演出，铃澄护祥暗选不显示目标箭头\n" +
        "完善武将人机策略，补充Cumbrelt配音，启用新版标题logo";

    private static GameUpdateService? instance;

    private AuthoredUpdateDialog? dialog;

    public static GameUpdateService Instance
    {
        get
        {
            if (instance.Exists())
                return instance;
            var node = new Node(nameof(GameUpdateService));
            node.Keep();
            return instance = node.Add<GameUpdateService>();
        }
    }

    public static void OnMainMenu()
    {
    }

    /// <summary>Nothing is published yet, so there is nowhere to ask.</summary>
    public static void CheckManually()
        => Instance.Show("暂时无法检查更新", "网络连接不可用，或新版尚未发布。你仍可正常离线游戏，也可稍后重试。");

    public static void ShowReleaseNotesIfNew()
    {
        if (Preferences.GetString(LastAnnouncementKey) != ReleaseBuildInfo.Version)
            ShowReleaseNotes();
    }

    public static void ShowReleaseNotes()
    {
        Instance.Show($"公告 · {ReleaseBuildInfo.Version}", ContentProfile.Scrub(CurrentReleaseNotes), "关闭");
        Preferences.SetString(LastAnnouncementKey, ReleaseBuildInfo.Version);
        Preferences.Save();
    }

    /// <summary>Without something to do the window has only the button that closes it.</summary>
    private void Show(string title, string text, string action = "", Action? callback = null)
    {
        if (!dialog.Exists())
        {
            dialog = GameplayAssets.Create<AuthoredUpdateDialog>("UI/UpdateDialog");
            dialog.Node.Keep();
            dialog.Secondary.Clicked = Close;
        }
        dialog.Heading.Content = title;
        dialog.Message.Content = text;
        dialog.Primary.Node.Active = callback is not null;
        dialog.Primary.Clicked = callback;
        dialog.PrimaryCaption.Content = action;
        dialog.SecondaryCaption.Content = "稍后";
    }

    private void Close()
    {
        dialog.OrNone()?.Node.Destroy();
        dialog = null;
    }
}
