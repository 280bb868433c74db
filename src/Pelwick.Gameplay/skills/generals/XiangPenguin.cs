namespace Pelwick.Gameplay;

// 香企鹅: 咕咕嘎嘎 hands damage on with a heart, 咕嘎 comforts whoever was spared.
public static partial class NewGeneralsController
{
    /// <summary>咕咕嘎嘎 works again, at the start of anybody's turn.</summary>
    private static void AllowTransfersAgain()
    {
    }

    public static IEnumerator TryXiangGuguGaga(Player owner, int amount, Player? source, bool ignoreArmor, DamageNature nature, Action<bool> completed, bool noDamageCard)
    {
        completed(false);
        yield break;
    }

    public static IEnumerator TryXiangGagaDraw(Player damaged, int beforeHp)
    {
        yield break;
    }
}

public partial class Player
{
    public bool xiangGagaDisabledThisTurn;
}
