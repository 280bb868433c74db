namespace Pelwick.Gameplay;

// 堇刃: 饮血 counts all damage at the table and buys 乱战 with it; 最终兵器 is her last word.
public static partial class Expansion16Controller
{
    private static readonly Color LastWeaponColor = new(0.64f, 0.36f, 1);

    /// <summary>饮血: chances of 乱战 that each holder has won and not yet spent.</summary>
    private static readonly Dictionary<Player, int> blood = [];

    /// <summary>饮血: two points of damage anywhere at the table win a chance; an odd one is kept.</summary>
    private static void TallyBlood(Player holder, int amount)
    {
        var total = holder.pack.damageRemainder + amount;
        holder.pack.damageRemainder = total % 2;
        if (total >= 2)
            blood[holder] = blood.GetValueOrDefault(holder) + total / 2;
    }

    /// <summary>Offers the chances of 乱战 won by damage; those not taken are lost.</summary>
    public static IEnumerator DrainBlood()
    {
        blood.Clear();
        yield break;
    }

    public static IEnumerator RandomBattle(Player p)
    {
        yield break;
    }

    /// <summary>最终兵器: one 乱战 for each seat that is still alive.</summary>
    private static IEnumerator LastWeapon(Player dead)
    {
        var times = Living.Count;
        yield return SkillPresentation.PlaySpecialAndWait(dead, "最终兵器", LastWeaponColor);
        for (var i = 0; i < times && Living.Count > 0; i++)
            yield return Guarded(RandomBattle(dead));
    }
}

public sealed partial class Expansion16State
{
    /// <summary>饮血: the odd point of damage that waits for a second one.</summary>
    public int damageRemainder;
}
