namespace Vantorix.Game;

/// <summary>
/// Help for each tab of the hub. Reading it for the first time is rewarded on the map and the ship tab. The ship tab
/// has a second page about status effects.
/// </summary>
public sealed class UniverseXHelpPanel : UniverseXPanel
{
    const int FirstReadingCoins = 30;

    static readonly string[] HelpKeys = ["unix_help_map", "unix_help_ship", "unix_help_talents"];

    public Text HelpText = null!;
    public GameObject HelpPage = null!;
    public GameObject EffectsPage = null!;
    public GameObject EffectsButton = null!;
    public StatusEffectRow[] EffectRows = [];
    public StatusEffectRow[] ReactionRows = [];

    public static bool HasGift(int tab) =>
        tab switch
        {
            UniverseXHubScreen.MapTab => !UniverseXManager.HasReadMapHelp,
            UniverseXHubScreen.ShipTab => !UniverseXManager.HasReadShipHelp,
            _ => false,
        };

    public void Show(int tab)
    {
        HelpText.Key = HelpKeys[tab];
        EffectsButton.SetActive(tab == UniverseXHubScreen.ShipTab);
        Open();
        ClickBack();
        if (!HasGift(tab))
            return;
        TransactionSource source;
        if (tab == UniverseXHubScreen.MapTab)
        {
            UniverseXManager.HasReadMapHelp = true;
            source = TransactionSource.UniX_Map;
        }
        else
        {
            UniverseXManager.HasReadShipHelp = true;
            source = TransactionSource.UniX_Upgrade;
        }
        RewardPopup.Instance.Show(new RewardList().Grant(RewardType.X_COIN, FirstReadingCoins, source));
    }

    public void ClickBack() => ShowPage(showEffects: false);

    /// <summary>Uses the same icons and names as cards and enemies.</summary>
    public void ClickEffects()
    {
        ShowPage(showEffects: true);
        IEnumerable<AreaDamage.StatusEffectType> explained = Enum.GetValues<AreaDamage.StatusEffectType>()
            .Where(static effect => effect != AreaDamage.StatusEffectType.WEAKEN);
        foreach ((AreaDamage.StatusEffectType effect, StatusEffectRow line) in explained.Zip(EffectRows))
            line.Show(StatusEffectIcon.IconOf(effect), "unix_state_" + effect);
        foreach ((EffectReaction reaction, StatusEffectRow line) in EffectReaction.NamedReactions.Zip(ReactionRows))
            line.Show(reaction);
    }

    void ShowPage(bool showEffects)
    {
        HelpPage.SetActive(!showEffects);
        EffectsPage.SetActive(showEffects);
    }
}

/// <summary>Explains a status effect, or the reaction of two effects with each other.</summary>
public sealed class StatusEffectRow : Component
{
    public Image? IconImage;
    public Text? ReactionNameText;
    public Text AboutText = null!;

    public void Show(Sprite sprite, string key)
    {
        IconImage!.Sprite = sprite;
        AboutText.Key = key;
    }

    public void Show(EffectReaction reaction)
    {
        ReactionNameText!.Key = reaction.Key;
        ReactionNameText.Color = reaction.Light;
        AboutText.Key = reaction.Key + "_about";
    }
}
