namespace Vantorix.Game;

/// <summary>
/// Help for each tab of the hub. Reading it for the first time is rewarded on the map and the ship tab. The ship tab
/// has a second page about status effects.
/// </summary>
public sealed class UIUniverseXHelp : UniverseXPanel
{
    const int GiftCoins = 30;

    static readonly string[] Texts = ["unix_help_map", "unix_help_ship", "unix_help_talents"];

    public Text words = null!;
    public GameObject about = null!;
    public GameObject effects = null!;
    public GameObject next = null!;
    public EffectLine[] states = [];
    public EffectLine[] reactions = [];

    public static bool HasGift(int tab) =>
        tab switch
        {
            UIUniverseX.Map => !UniverseXManager.GetNotiMapHelp,
            UIUniverseX.Upgrade => !UniverseXManager.GetNotiWeaponHelp,
            _ => false,
        };

    public void Show(int tab)
    {
        words.Key = Texts[tab];
        next.SetActive(tab == UIUniverseX.Upgrade);
        Open();
        ClickBack();
        if (!HasGift(tab))
            return;
        TransactionSource source;
        if (tab == UIUniverseX.Map)
        {
            UniverseXManager.GetNotiMapHelp = true;
            source = TransactionSource.UniX_Map;
        }
        else
        {
            UniverseXManager.GetNotiWeaponHelp = true;
            source = TransactionSource.UniX_Upgrade;
        }
        UIRewardAll.instance.Show(new RewardList().Grant(TypeRewardAll.X_COIN, GiftCoins, source));
    }

    public void ClickBack() => ShowPage(showEffects: false);

    /// <summary>Uses the same icons and names as cards and enemies.</summary>
    public void ClickEffects()
    {
        ShowPage(showEffects: true);
        IEnumerable<AOEDamage.EFFECT> explained = Enum.GetValues<AOEDamage.EFFECT>()
            .Where(static effect => effect != AOEDamage.EFFECT.WEAKEN);
        foreach ((AOEDamage.EFFECT effect, EffectLine line) in explained.Zip(states))
            line.Show(UIEffectIndicator.IconOf(effect), "unix_state_" + effect);
        foreach ((EffectReaction reaction, EffectLine line) in EffectReaction.Kinds.Zip(reactions))
            line.Show(reaction);
    }

    void ShowPage(bool showEffects)
    {
        about.SetActive(!showEffects);
        effects.SetActive(showEffects);
    }
}

/// <summary>Explains a status effect, or the reaction of two effects with each other.</summary>
public sealed class EffectLine : Component
{
    public Image? icon;
    public Text? word;
    public Text about = null!;

    public void Show(Sprite sprite, string key)
    {
        icon!.Sprite = sprite;
        about.Key = key;
    }

    public void Show(EffectReaction reaction)
    {
        word!.Key = reaction.Key;
        word.Color = reaction.Light;
        about.Key = reaction.Key + "_about";
    }
}
