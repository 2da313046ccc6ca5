namespace Vantorix.Game;

/// <summary>Invites once to a mode that has long been open and was never tried.</summary>
public sealed class UIRecommendPlay : SingletonPopup<UIRecommendPlay>
{
    /// <summary>So many levels after the mode was introduced.</summary>
    const int Patience = 6;

    /// <summary>Just after the shop has had its say: one of both is enough.</summary>
    const float AfterShop = 0.3f;

    /// <summary>The modes, and the key that keeps that they were tried or recommended.</summary>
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

    /// <summary>One a day, and only when nothing else is open.</summary>
    public static void Invite(HomeController home) => home.WhenAtRest(ShopVisit.BeforeOffer, () => home.Invoke(() =>
    {
        if (home.MayOpen && Next() is { } mode)
            Instance.Show(mode);
    }, AfterShop, unscaled: true));

    public static HomeWay? Next() => MGEncryptedData.GetInt(DayKey) == DayMark.Today ? null : Modes.FirstOrDefault(static row =>
        HomeWays.Level >= row.Mode.Introduced + Patience && row.Mode.IsWanted() && IsThere(row.Mode)
        && MGEncryptedData.GetInt(row.Key) == 0).Mode;

    /// <summary>An invitation comes only once: nobody should find the place empty.</summary>
    static bool IsThere(HomeWay mode) => mode == HomeWays.WorldBoss ? HomeWays.IsBossThere : mode != HomeWays.Tournament && mode != HomeWays.Clan || ServerLink.IsUp;

    /// <summary>Who has been there needs no invitation.</summary>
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
