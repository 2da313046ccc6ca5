namespace Vantorix.Game;

/// <summary>Where matches begin and lead back to: everything that one can fly against others.</summary>
public sealed class MatchHub : Component
{
    /// <summary>The scene.</summary>
    public const string Scene = "EndLessChose";

    const float SecondsBetweenLooks = 0.5f, SecondsBetweenSeasons = 4;

    public Transform wide = null!, tiles = null!, foot = null!;
    public MatchStanding standing = null!;

    readonly List<MatchWayButton> buttons = [];

    /// <summary>The player has met his last opponent in the talk. Back there he may find the next one.</summary>
    internal static bool isFromTalk;

    static MatchHub() => World.OnReset(static () => (ended, shown, isFromTalk) = (null, null, false));

    protected override void Start()
    {
        SoundManager.Instance.PlayMenuMusicBg();
        foreach (MatchWay way in MatchWays.All)
        {
            (string template, Transform shelf) = way.Place switch
            {
                MatchPlace.Wide => ("UI/MatchTileWide", wide),
                MatchPlace.Tile => ("UI/MatchTile", tiles),
                _ => ("UI/MatchFoot", foot),
            };
            buttons.Add(MatchWayButton.Create(way, template, shelf));
            // All else opens with the first match: it breathes until it has been flown.
            if (way == MatchWays.Duel && !MatchGate.HasFlown)
                buttons[^1].GameObject.Add<Pulse>().grow = 0.012f;
        }
        if (isFromTalk)
            PopupChatSocket.ShowPublic();
        isFromTalk = false;
        Welcome();
        AskSeason();
        InvokeRepeating(nameof(WatchSeason), SecondsBetweenSeasons, SecondsBetweenSeasons, unscaled: true);
        InvokeRepeating(nameof(Show), 0, SecondsBetweenLooks, unscaled: true);
        if (ItemManager.isShowSurvival)
            MatchWays.Survival.Go();
        ItemManager.isShowSurvival = false;
    }

    /// <summary>Energy for the first two matches, and what the first one of a day brings. Whom a friend has called to a match before he ever came here gets both in one list.</summary>
    static void Welcome()
    {
        const string Key = "FirstEnergyPVP";
        const int Energy = 20;
        RewardList? today = TodayLadder.Welcome();
        if (MGEncryptedData.GetInt(Key) == 0)
        {
            MGEncryptedData.SetInt(Key, 1);
            RewardList first = new RewardList().Grant(TypeRewardAll.ENERGY, Energy, TransactionSource.PvP);
            first.Add(today);
            UIRewardAll.instance.Show(first, Say("match_first_energy"));
        }
        else if (today != null)
        {
            UIRewardAll.instance.Show(today, Say("today_first"));
        }
    }

    /// <summary>A season that has ended, until the player has seen it.</summary>
    static (int Season, int Points)? ended;

    /// <summary>The last one that he has seen. Who has closed it without its awards finds them where the season is.</summary>
    static (int Season, int Points)? shown;

    /// <summary>Who has closed it is left alone until he comes here again.</summary>
    static bool hasShownEnd;

    /// <summary>What was known before counts no more: its awards may have been taken meanwhile.</summary>
    public static void AskSeason()
    {
        (ended, hasShownEnd) = (null, false);
        MatchSeasons.Ask(static (season, points) => ended = hasShownEnd ? null : (season, points));
    }

    /// <summary>It ends while somebody stands here.</summary>
    void WatchSeason()
    {
        if (MatchSeasons.Current > 0 && !MatchSeasons.IsRunning && ended == null && !hasShownEnd)
            AskSeason();
    }

    void Show()
    {
        SpecialMatches.Refresh();
        buttons.ForEach(static button => button.Show());
        if (DecodeData.Get(GAMESTATE.PVP_POINT) is var points && points != standing.Points)
            standing.Show(points);
        if (ended is { } over && PopupManager.IsScreenFree && Input.IsAtRest)
            ShowEnd(over);
    }

    static void ShowEnd((int Season, int Points) over)
    {
        (ended, shown, hasShownEnd) = (null, over, true);
        UIPVPSeasonClaim.Instance.Show(over.Season, over.Points);
    }

    public static void OpenSeason()
    {
        if (!MatchSeasons.IsRunning && (ended ?? shown) is { } over && over.Season == MatchSeasons.Current)
            ShowEnd(over);
        else
            UIPVPSeason.Instance.Show();
    }

    public void ClickHome()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        WayBack.Go();
    }
}
