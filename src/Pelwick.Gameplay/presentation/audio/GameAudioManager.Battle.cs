/*
 * Turns events of play and of the interface into a resource path and a priority, and hands the
 * loaded sound to PlayVoice or PlayEffect. The switches at the end give the file names, where null
 * means that a card type has no such sound. Card voices fall back from the female to the male
 * file, card movements from a file to a computed clip. Two timestamps thin out movement and
 * selection sounds and advance only when PlayEffect returns true.
 */
namespace Pelwick.Gameplay;

// Which sound belongs to what happens.
public partial class GameAudioManager
{
    /// <summary>
    /// In a ChannelGroup the higher number matters more. With all channels taken, a new sound gets
    /// one only if the least important sound there has no higher number: 100 can displace 0, but 0
    /// cannot displace 100.
    /// </summary>
    private const int ClickPriority = 0;
    private const int ChatPriority = 5;
    private const int CardMovementPriority = 20;
    private const int CardEffectPriority = 30;
    private const int DamagePriority = 100;

    /// <summary>Cards move all the time, so only now and then one of them is heard.</summary>
    private const float CardMovementInterval = 2;
    private const float CardSelectionInterval = 0.2f;

    /// <summary>
    /// Minus infinity lets the first sound through at any clock reading, because the time elapsed
    /// since then is infinite.
    /// </summary>
    private float lastCardMovementTime = float.NegativeInfinity;
    private float lastCardSelectionTime = float.NegativeInfinity;

    public virtual void PlayCardVoice(Card? card, Player? user)
    {
        if (card is NamedEquipmentCard equipment)
        {
            PlayEquipmentEffect(equipment.Key);
            return;
        }
        // Types for which VoiceOf gives null stay silent. A type without a case of its own gets
        // its enum name in lower case, so its files must be named that way.
        if (card is null || VoiceOf(card.type) is not { } name)
            return;
        // For "sha" and a female user, sha_female is tried first and sha_male steps in if it does
        // not load. Without a user the male file is taken.
        var male = $"Audio/Cards/{name}_male";
        var own = user.Exists() && user.gender == CharacterGender.Female ? $"Audio/Cards/{name}_female" : male;
        PlayVoice(LoadClip(own) ?? LoadClip(male), CardVoicePriority);
    }

    public virtual void PlayEquipmentEffect(EquipmentKey key)
        => PlayEffect(LoadClip("Audio/Effects/" + EffectOf(key)), CardEffectPriority);

    public virtual void PlayTrickEffect(CardType type)
    {
        if (EffectOf(type) is { } name)
            PlayEffect(LoadClip("Audio/Effects/" + name), CardEffectPriority);
    }

    public virtual void PlayUiClick() => PlayEffect(UiClickClip, ClickPriority);

    public virtual void PlayCardSelect()
    {
        // A click that PlayEffect turns down does not use up the interval. After one accepted at
        // 10.0 s, further calls are dropped until 10.2 s.
        if (Clock.RealTime - lastCardSelectionTime >= CardSelectionInterval && PlayEffect(UiClickClip, ClickPriority))
            lastCardSelectionTime = Clock.RealTime;
    }

    public virtual void PlayCardPlayed(Player? owner) => PlayCardMovement("card_play", CardPlayFallback, owner);

    public virtual void PlayCardDiscard(Player? owner) => PlayCardMovement("card_discard", CardDiscardFallback, owner);

    public virtual void PlayDraw(Player? owner) => PlayCardMovement("card_draw", DrawClip, owner);

    public virtual void PlayDamage() => PlayEffect(DamageClip, DamagePriority);

    public virtual void PlayExternalEffect(Sound? clip) => PlayEffect(clip, CardEffectPriority);

    public virtual void PlayChatVoice(string resourcePath)
    {
        // The prefix is compared with case, and any other path is ignored. The path must not be
        // null.
        if (resourcePath.StartsWith("Audio/", StringComparison.Ordinal))
            PlayVoice(LoadClip(resourcePath), ChatPriority);
    }

    private void PlayCardMovement(string name, Sound fallback, Player? owner)
    {
        // Only the local player's cards are heard. Playing, discarding and drawing share one
        // timer, so a draw heard at 10.0 s also silences a discard at 11.5 s.
        if (!owner.Exists() || owner != TurnManager.Instance?.LocalPlayer || Clock.RealTime - lastCardMovementTime < CardMovementInterval)
            return;
        if (PlayEffect(LoadClip("Audio/Effects/" + name) ?? fallback, CardMovementPriority))
            lastCardMovementTime = Clock.RealTime;
    }

    /// <summary>How the files with its name end before "_male" and "_female".</summary>
    internal static string? VoiceOf(CardType type) => type switch
    {
        CardType.Sha => "sha",
        CardType.HuoSha => "huosha",
        CardType.LeiSha => "leisha",
        CardType.Shan => "shan",
        CardType.Tao => "tao",
        CardType.Jiu => "jiu",
        CardType.WuXieKeJi => "wuxie",
        CardType.LeBuSiShu => "lebu",
        CardType.ShanDian => "shandian",
        CardType.GuoHeChaiQiao => "guohe",
        CardType.ShunShouQianYang => "shunshou",
        CardType.JueDou => "juedou",
        CardType.WuZhongShengYou => "wuzhong",
        CardType.NanManRuQin => "nanman",
        CardType.WanJianQiFa => "wanjian",
        CardType.TaoYuanJieYi => "taoyuan",
        CardType.WuGuFengDeng => "wugu",
        CardType.JieDaoShaRen => "jiedao",
        CardType.HuoGong => "huogong",
        CardType.TieSuoLianHuan => "tiesuo",
        CardType.BingLiangCunDuan => "bingliang",
        CardType.Weapon or CardType.Armor or CardType.OffensiveHorse or CardType.DefensiveHorse
            or CardType.WaiMai or CardType.Potato or CardType.ChengJiSiJi => null,
        _ => type.ToString().ToLowerInvariant(),
    };

    /// <summary>
    /// Never gives null, unlike the overload for card types. Several keys, None among them, share
    /// one sound, and a key without a case needs a file named like it in lower case.
    /// </summary>
    internal static string EffectOf(EquipmentKey key) => key switch
    {
        EquipmentKey.ZhuGeLianNu => "zhuge",
        EquipmentKey.CiXiongShuangGuJian => "cixiong",
        EquipmentKey.QingGangJian => "qinggang",
        EquipmentKey.QingLongYanYueDao => "qinglong",
        EquipmentKey.ZhangBaSheMao => "zhangba",
        EquipmentKey.GuanShiFu => "guanshi",
        EquipmentKey.FangTianHuaJi => "fangtian",
        EquipmentKey.QiLinGong => "qilin",
        EquipmentKey.HanBingJian => "hanbing",
        EquipmentKey.GuDingDao => "guding",
        EquipmentKey.ZhuQueYuShan => "zhuque",
        EquipmentKey.BaGuaZhen => "bagua",
        EquipmentKey.RenWangDun => "renwang",
        EquipmentKey.TengJia => "tengjia",
        EquipmentKey.BaiYinShiZi => "baiyin",
        EquipmentKey.ChiTu or EquipmentKey.ZiXing or EquipmentKey.DaWan or EquipmentKey.ZhuaHuangFeiDian or EquipmentKey.DiLu
            or EquipmentKey.JueYing or EquipmentKey.HuaLiu or EquipmentKey.LanQiu or EquipmentKey.BingHongCha or EquipmentKey.None => "horse",
        _ => key.ToString().ToLowerInvariant(),
    };

    private static string? EffectOf(CardType type) => type switch
    {
        CardType.LeBuSiShu => "lebu",
        CardType.ShanDian => "shandian",
        CardType.TieSuoLianHuan => "tiesuo_chain",
        CardType.BingLiangCunDuan => "bingliang",
        _ => null,
    };
}
