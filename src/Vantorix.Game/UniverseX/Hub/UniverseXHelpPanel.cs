namespace Vantorix.Game;

/// <summary>
/// Help for each tab of the hub. The help of the ship tab has a second page about status effects. When the player reads
/// the help of the chapter tab or the ship tab for the first time, there is a gift.
/// </summary>
public sealed class UniverseXHelpPanel : UniverseXPanel
{
    const int FirstReadingCoins = 30;

    /// <summary>In the order of the tabs.</summary>
    static readonly string[] HelpKeys = ["universe_x_help_map", "universe_x_help_ship", "universe_x_help_talents"];

    public Text HelpText = null!;
    public GameObject HelpPage = null!;
    public GameObject EffectsPage = null!;
    public GameObject EffectsButton = null!;

    /// <summary>In the order of <see cref="StatusEffectType"/>.</summary>
    public StatusEffectRow[] EffectRows = [];

    /// <summary>In the order of <see cref="EffectReaction.OnePerName"/>.</summary>
    public StatusEffectRow[] ReactionRows = [];

    public static bool HasGift(int tab) =>
        tab switch
        {
            UniverseXHubScreen.ChapterTab => !UniverseXManager.HasReadChapterHelp,
            UniverseXHubScreen.ShipTab => !UniverseXManager.HasReadShipHelp,
            _ => false,
        };

    public void Show(int tab)
    {
        HelpText.Key = HelpKeys[tab];
        EffectsButton.SetActive(tab == UniverseXHubScreen.ShipTab);
        Open();
        ShowPage(showEffects: false);
        if (HasGift(tab))
            GrantGift(tab);
    }

    static void GrantGift(int tab)
    {
        TransactionSource source;
        if (tab == UniverseXHubScreen.ChapterTab)
        {
            UniverseXManager.HasReadChapterHelp = true;
            source = TransactionSource.UniX_Map;
        }
        else
        {
            UniverseXManager.HasReadShipHelp = true;
            source = TransactionSource.UniX_Upgrade;
        }
        RewardPopup.Instance.Show(new RewardList().Grant(RewardType.UniverseXCoin, FirstReadingCoins, source));
    }

    public void ClickBack() => ShowPage(showEffects: false);

    public void ClickEffects()
    {
        ShowPage(showEffects: true);
        IEnumerable<StatusEffectType> usedEffects = Enum.GetValues<StatusEffectType>()
            .Where(static effect => effect != StatusEffectType.Weaken);
        foreach ((StatusEffectType effect, StatusEffectRow row) in usedEffects.Zip(EffectRows))
            row.Show(StatusEffectIcon.GetIcon(effect), "universe_x_effect_" + effect);
        foreach ((EffectReaction reaction, StatusEffectRow row) in EffectReaction.OnePerName.Zip(ReactionRows))
            row.Show(reaction);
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
    /// <summary>Only rows for status effects have an icon.</summary>
    public Image? IconImage;

    /// <summary>Only rows for reactions have a name.</summary>
    public Text? ReactionNameText;
    public Text AboutText = null!;

    public void Show(Sprite icon, string aboutKey)
    {
        IconImage!.Sprite = icon;
        AboutText.Key = aboutKey;
    }

    public void Show(EffectReaction reaction)
    {
        ReactionNameText!.Key = reaction.TextKey;
        ReactionNameText.Color = reaction.TextColor;
        AboutText.Key = reaction.TextKey + "_about";
    }
}
