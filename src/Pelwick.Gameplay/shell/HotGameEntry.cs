using Pelwick.Gameplay;

/// <summary>Where the game begins. The launcher finds this class and its <see cref="Start"/> by name.</summary>
public static class HotGameEntry
{
    public const string Revision = $"{ReleaseBuildInfo.Version}.1";

    public static void Start()
    {
        Log.Info($"HOT_GAMEPLAY_STARTED: {Revision}");
        if (ReleaseViewport.MobilePlatform)
            Screen.FullScreen = true;
        GameSession.ResetEntry();
        GameAudioManager.Bootstrap();
        UiMotionInstaller.Initialize();
        Loop.MayQuit = UnsavedQuestion.MayQuit;
        GameSession.Load(GameSession.MainMenuScene);
    }
}
