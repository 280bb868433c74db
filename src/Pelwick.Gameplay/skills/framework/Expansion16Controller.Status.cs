/*
 * Gathers the notable state of one seat into a single line for display. Each fact goes through a
 * local helper that keeps its text only when its condition holds, and the kept parts are joined in
 * the order of the calls. When nothing is kept, the join yields an empty string.
 */
namespace Pelwick.Gameplay;

// What the seat information panel tells about a seat's skills.
public static partial class Expansion16Controller
{
    /// <summary>The state of the seat's skills in one line; empty when there is nothing to tell.</summary>
    public static string Status(Player p)
    {
        var pack = p.pack;
        var parts = new List<string>();
        // C# evaluates both arguments before the test, so a part's text must be computable even
        // when it does not apply; that is why the name of a missing 对峙 seat is read with null
        // checks.
        void Add(bool applies, string part)
        {
            if (applies)
                parts.Add(part);
        }

        var newFive = NewFiveController.Status(p);
        Add(newFive.Length > 0, newFive);
        Add(pack.frozen, "冷藏");
        Add(!p.NonLockedSkillsEnabled, "非锁定技失效");
        Add(Has(p, "双绷"), pack.bearYang ? "双绷·阳" : "双绷·阴");
        Add(pack.ingredients.Count > 0, "食材:" + string.Concat(pack.ingredients.Select(card => Card.GetSuitSymbol(card.suit))));
        Add(pack.concealed.Count > 0, $"暗置:{pack.concealed.Count}");
        Add(pack.duzuPile.Count > 0, $"终结:{pack.duzuPile.Count}/{DuzuPileSize}");
        Add(pack.melons.Count > 0, $"瓜:{pack.melons.Count}");
        Add(pack.plossenAwakened, "绳法·已觉醒");
        // Shown for every holder of the skill, with 无 while no choice has been made.
        Add(Has(p, "真伪"), "真伪已选:" + (pack.truthChoices.Count > 0 ? string.Join("、", pack.truthChoices) : "无"));
        Add(pack.sincereCryPending, "下次可选诚哭");
        Add(p.generalId == GeneralId.Quennet, QuennetStatus(pack));
        Add(pack.sealedBy.Exists(), "手牌封锁");
        Add(pack.permanentSha > 0, $"杀次数+{pack.permanentSha}");
        Add(!string.IsNullOrEmpty(pack.copiedSkill), "复制:" + pack.copiedSkill);
        Add(pack.confrontation.Exists(), "对峙:" + pack.confrontation.OrNone()?.playerName);
        Add(pack.abolished.Count > 0, $"废栏:{pack.abolished.Count}");
        Add(HasSnowLeopard(p), "雪豹·距离-2");
        // With no colour set the text would come out as 黑色, but the condition then drops it.
        Add(pack.litangColor is not null, (pack.litangColor == CardColor.Red ? "红色" : "黑色") + "牌强命");
        Add(Has(p, "势拼"), pack.shiPinUsed ? "势拼·已使用" : "势拼·可发动");
        Add(pack.shiPinActive, $"势拼·攻击范围+{pack.shiPinRangeBonus}");
        Add(pack.snowLeopardAbolishedBy.Count > 0, "雪豹废栏:" + string.Join("、", pack.snowLeopardAbolishedBy.Keys.Select(EquipmentSlotName)));
        return string.Join(" · ", parts);
    }
}
