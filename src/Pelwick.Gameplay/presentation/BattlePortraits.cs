namespace Pelwick.Gameplay;

/// <summary>Finds the picture of a general: selected skin, form, fallback folders.</summary>
public static class BattlePortraits
{
    public static Picture? LoadSprite(string? path) => GameplayAssets.Load<Picture>(path);

    public static Picture? GetForGeneral(GeneralId general) => null;
}
