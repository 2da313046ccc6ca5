namespace Vantorix.Game;

/// <summary>
/// Help for each tab of the hub. Reading it for the first time is rewarded on the map and the ship tab. The ship tab
/// has a second page about status effects.
/// </summary>
public sealed class UIUniverseXHelp : UniverseXPanel
{
    const int Gift = 30;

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
        if (tab == UIUniverseX.Map)
            UniverseXManager.GetNotiMapHelp = true;
        else
            UniverseXManager.GetNotiWeaponHelp = true;
        TransactionSource source = tab == UIUniverseX.Map ? TransactionSource.UniX_Map : TransactionSource.UniX_Upgrade;
        UIRewardAll.instance.Show(new RewardList().Grant(TypeRewardAll.X_COIN, Gift, source));
    }

    public void ClickBack() => Turn(toEffects: false);

    /// <summary>Uses the same icons and names as cards and enemies.</summary>
    public void ClickEffects()
    {
        Turn(toEffects: true);
        foreach (
            (AOEDamage.EFFECT state, EffectLine line) in Enum.GetValues<AOEDamage.EFFECT>()
                .Where(static state => state != AOEDamage.EFFECT.WEAKEN)
                .Zip(states)
        )
            line.Show(UIEffectIndicator.IconOf(state), "unix_state_" + state);
        foreach ((EffectReaction meeting, EffectLine line) in EffectReaction.Kinds.Zip(reactions))
            line.Show(meeting);
    }

    void Turn(bool toEffects)
    {
        about.SetActive(!toEffects);
        effects.SetActive(toEffects);
    }
}

/// <summary>Explains a status effect, or the reaction of two effects with each other.</summary>
public sealed class EffectLine : Component
{
    public Image? icon;
    public Text? word;
    public Text about = null!;

    public void Show(Sprite sign, string key)
    {
        icon!.Sprite = sign;
        about.Key = key;
    }

    public void Show(EffectReaction meeting)
    {
        word!.Key = meeting.Key;
        word.Color = meeting.Light;
        about.Key = meeting.Key + "_about";
    }
}
