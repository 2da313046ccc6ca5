namespace Vantorix.Game;

/// <summary>Invites the player once to a mode that was unlocked long ago but never tried.</summary>
public sealed class UIRecommendPlay : SingletonPopup<UIRecommendPlay>
{
    /// <summary>Levels between the introduction of a mode and the invitation.</summary>
    const int Patience = 6;

    /// <summary>Seconds after the shop's turn to open an offer. If it does, there is no invitation.</summary>
    const float AfterShop = 0.3f;

    /// <summary>The modes, and the save keys that record that they were tried or recommended.</summary>
    static readonly (HomeWay Mode, string Key)[] Modes =
    [
        (HomeWays.Events, GAMESTATE.FIRST_PLAY_EVENT),
        (HomeWays.Versus, GAMESTATE.FIRST_PLAY_PVP),
        (HomeWays.Clan, GAMESTATE.FIRST_PLAY_CLAN),
        (HomeWays.Universe, GAMESTATE.FIRST_PLAY_UNIVERSE),
        (HomeWays.Tournament, GAMESTATE.FIRST_PLAY_TOURNAMENT),
        (HomeWays.WorldBoss, GAMESTATE.FIRST_PLAY_BOSSWORLD),
    ];

    public Image imgMode = null!;
    public Text txtTitle = null!, txtAbout = null!;

    HomeWay typeShow = HomeWays.Events;

    const string DayKey = "InvitedOn";

    /// <summary>Shows at most one invitation a day, and only if nothing else is open.</summary>
    public static void Invite(HomeController home) => home.WhenAtRest(ShopVisit.BeforeOffer, () => home.Invoke(() =>
    {
        if (home.MayOpen && Next() is { } mode)
            Instance.Show(mode);
    }, AfterShop, unscaled: true));

    public static HomeWay? Next() => MGEncryptedData.GetInt(DayKey) == DayMark.Today ? null : Modes.FirstOrDefault(static row =>
        HomeWays.Level >= row.Mode.Introduced + Patience && row.Mode.IsWanted() && IsThere(row.Mode)
        && MGEncryptedData.GetInt(row.Key) == 0).Mode;

    /// <summary>Whether there is something to do in the mode. The invitation comes only once, so it must not lead to an empty screen.</summary>
    static bool IsThere(HomeWay mode) => mode == HomeWays.WorldBoss ? HomeWays.IsBossThere : mode != HomeWays.Tournament && mode != HomeWays.Clan || ServerLink.IsUp;

    /// <summary>Records a visit to a mode, after which it needs no invitation.</summary>
    public static void Mark(HomeWay way)
    {
        if (Array.Find(Modes, row => row.Mode == way).Key is { } key)
            MGEncryptedData.SetInt(key, 1);
    }

    public void Show(HomeWay mode)
    {
        LocalizationManager texts = LocalizationManager.Instance;
        typeShow = mode;
        Mark(mode);
        MGEncryptedData.SetInt(DayKey, DayMark.Today);
        imgMode.Sprite = Sprite.Load(mode.Picture);
        txtTitle.Value = texts.GetLocalizedValue(mode.Text);
        txtAbout.Value = texts.GetLocalizedValueWithDefault(mode.About, "");
        Show();
    }

    public void ClickYes() => Hide(typeShow.Go);

    public void ClickNo()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Hide();
    }
}
