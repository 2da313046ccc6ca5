/*
 * Runs the lobby popup: Show picks the level to display, wires the buttons, and lets Refresh fill
 * the view from RushState and GAMESTATE.raidLeague. Browsing changes only the shown level and
 * redraws the parts that depend on it. Both ways to play pass CheckCanPlay, use up one turn, and
 * meet in StartFight, which saves, hides the popup and then begins the fight. RushSeat draws one
 * slot in the row of ship and drones.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>The lobby of the boss rush: its levels, the selected ship and drones, and today's turns.</summary>
public sealed class UIBossRush : SingletonPopup<UIBossRush>
{
    public Text txtSeason = null!;
    public Text txtPoint = null!;
    public Text txtCoin = null!;
    public Text txtOverloadBall = null!;
    public Text txtTimeEnd = null!;
    public Text txtTimeRefresh = null!;
    public Text txtLevel = null!;
    public Text txtBossName = null!;
    public Text txtCoinReward = null!;
    public Text txtPointReward = null!;
    public Text txtTurns = null!;
    public Text txtPlay = null!;
    public Text txtVideoTurn = null!;
    public Image imgRank = null!;
    public Image imgBoss = null!;
    public Image[] imgStar = [];
    public Button btnNext = null!;
    public Button btnBack = null!;
    public Button btnPlay = null!;
    public Button btnVideo = null!;
    public Button btnShop = null!;
    public Button btnLeague = null!;
    public Button btnCoins = null!;
    public Button btnOrbs = null!;
    public Button btnHelp = null!;
    public GameObject crystal = null!;
    public GameObject locked = null!;

    /// <summary>The slots for the ship and then the drones.</summary>
    public RushSeat[] seats = [];

    /// <summary>
    /// The level on show. It can lie above Open, because locked levels can be browsed, so code that
    /// starts a fight has to compare the two.
    /// </summary>
    int level;
    /// <summary>
    /// Set as soon as a fight is started. Without it, a second tap or a finished video could use up
    /// another turn while the popup is closing.
    /// </summary>
    bool isLeaving;

    /// <summary>
    /// The highest level the player may fight. It is read from the league data each time, so it
    /// follows a change there without reopening the lobby.
    /// </summary>
    static int Open => GAMESTATE.raidLeague.lvBoss;

    /// <param name="shownLevel">The level to show. By default, the highest one that is unlocked.</param>
    public void Show(int shownLevel = int.MaxValue)
    {
        // 0 means that no ship was ever chosen. This must come before Refresh, which draws the
        // selected ship and drones.
        if (RushState.BossRushShip == 0)
            SelectDefaultShips();
        // With level 7 unlocked, a request for 3 shows 3, while 9 or the default shows 7.
        level = Math.Min(shownLevel, Open);
        Bind();
        GameObject.GetOrAdd<RefreshWhenUncovered>().Look = Refresh;
        Refresh();
        if (RushState.GetBossRushVideoTurn() > 0)
            AnalyticsManager.Instance.VideoPopupShow(PlacementName.BossRush);
        Show(() =>
        {
            // The flag stays set until the award is granted, so an unclaimed award comes up again
            // on each visit.
            if (GAMESTATE.raidLeague.claimable)
                UIBossRushLeagueInfo.Instance.Show(isClaim: true);
        });
    }

    /// <summary>Selects the best ship and the latest drones on the first visit.</summary>
    static void SelectDefaultShips()
    {
        // If this is 0, the ship stays unselected: CheckCanPlay refuses to start, and the next
        // Show selects again.
        RushState.BossRushShip = ShipRecommender.GetMaxOwnedShipIndex();
        // TakeLast keeps the ascending order. A player who owns drones 1, 4, 6 and 9 gets 6 in
        // slot 0 and 9 in slot 1.
        int[] drones =
        [
            .. Enumerable.Range(1, GameNumbers.MAX_DRONE).Where(Drones.IsOwned).TakeLast(RushState.DroneSlots),
        ];
        // Runs over the drones found, not over the slots: with a single owned drone, only slot 0
        // is written.
        for (int slot = 0; slot < drones.Length; slot++)
            RushState.SetBossRushDrone(slot, drones[slot]);
    }

    void Bind()
    {
        btnNext.OnClick.Set(() => Browse(1));
        btnBack.OnClick.Set(() => Browse(-1));
        btnPlay.OnClick.Set(ClickPlay);
        btnVideo.OnClick.Set(ClickPlayVideo);
        btnShop.OnClick.Set(() => Click(UIBossRushShop.Instance.Show));
        btnLeague.OnClick.Set(() => Click(BossRushScreens.ShowLeague));
        btnCoins.OnClick.Set(() => Click(UIRushCoinInfo.Instance.Show));
        btnOrbs.OnClick.Set(static () => UIItemInfo.Show(TypeRewardAll.OVERLOAD_BALL));
        btnHelp.OnClick.Set(() =>
            Click(static () => DialogConfirm.Instance.Show(Localize("rush_help"), tit: Localize("rush_title")))
        );
        for (int i = 0; i < seats.Length; i++)
        {
            // Each handler needs its own copy. The loop variable is shared by all passes, so every
            // button would otherwise pass on its final value, seats.Length.
            int seat = i;
            seats[i].button.OnClick.Set(() => Click(() => UIRushChoice.Instance.Show(seat)));
        }
    }

    static void Click(Action action)
    {
        SoundManager.PlayClick();
        action();
    }

    void Browse(int step) =>
        Click(() =>
        {
            // The limit is the last level of the ladder, not Open, so that players can look at
            // bosses they have not unlocked.
            level = Math.Clamp(level + step, 1, RushLadder.Levels);
            // The turns are redrawn too, because both play buttons depend on whether the shown
            // level is unlocked.
            ShowTurns();
            ShowBoss();
        });

    /// <summary>Updates the lobby after a change of coins, orbs, turns, ship or drones.</summary>
    public void Refresh()
    {
        RaidLeagueData league = GAMESTATE.raidLeague;
        imgRank.Sprite = LeagueIcon(league.league);
        txtSeason.Value = Localize("rush_season", league.season);
        txtPoint.Value = Localize("rush_league_points", Localize(LeagueName(league.league)), league.point);
        txtCoin.Value = Number(RushState.GetBossRushCoin());
        txtOverloadBall.Value = Number(RushState.GetOverloadBall());
        // Seat 0 is the ship and drone slot n sits at n + 1, so two drone slots need at least
        // three seats.
        seats[0].Show(ShipPicture);
        for (int slot = 0; slot < RushState.DroneSlots; slot++)
            seats[slot + 1].Show(DronePicture(RushState.GetBossRushDrone(slot)));
        ShowTurns();
        ShowBoss();
    }

    /// <summary>
    /// Returns the key of the text, not the text itself: league 2 gives "rush_league_2", which
    /// callers pass to Localize.
    /// </summary>
    internal static string LeagueName(int league) => "rush_league_" + league;

    internal static Sprite LeagueIcon(int league)
    {
        // Every number gets an icon: anything below 2 counts as bronze, anything above 4 as
        // diamond.
        string metal = league switch
        {
            <= 1 => "bronze",
            2 => "silver",
            3 => "gold",
            4 => "platinum",
            _ => "diamond",
        };
        return Sprite.Load("icons/league-" + metal);
    }

    internal static Sprite ShipPicture =>
        Sprite.Load(
            ShipLooks.SpriteOf(RushState.BossRushShip),
            ShipLooks.PaletteOf(ItemManager.SkinOf(RushState.BossRushShip))
        );

    /// <summary>
    /// Drones count from 1 and their skins from 0: drone 3 loads "drones/drone-03" with the skin at
    /// index 2. Drone 0 is an empty slot and gives null, which RushSeat shows as empty.
    /// </summary>
    internal static Sprite? DronePicture(int drone) =>
        drone == 0
            ? null
            : Sprite.Load($"drones/drone-{drone:00}", ShipLooks.PaletteOf(ItemManager.indexSkinDrone[drone - 1]));

    void ShowTurns()
    {
        int free = RushState.GetBossRushFreeTurn();
        int paid = RushState.GetBossRushCrystalTurn();
        int videos = RushState.GetBossRushVideoTurn();
        // Free turns go first, so a price appears only when they are used up. With 2 free and 10
        // paid turns there is none; with 0 and 10 the first price shows; with 0 and 0 there is
        // none again and the button is not open.
        bool hasPrice = free < 1 && paid > 0;
        crystal.SetActive(hasPrice);
        PlainPrice.Show(
            txtPlay,
            TypeRewardAll.CRYSTAL,
            hasPrice ? TurnPrice : 0,
            isOpen: level <= Open && free + paid > 0
        );
        // Has to follow PlainPrice.Show, which is given the same label.
        if (!hasPrice)
            txtPlay.Value = Localize("rush_fight");
        txtTurns.Value =
            free > 0 ? Localize("rush_free_turns", free) : Localize("rush_turns_left", paid, RushBook.TurnCosts.Length);
        txtVideoTurn.Value = Localize("rush_turns_left", videos, RushState.VideoTurns);
        // Off once the next fight would cost crystals or no turn is left. The component must
        // already be on the button, as a missing one is not handled.
        btnPlay.Get<ContinueKeyTarget>()!.Enabled = free > 0;
        btnVideo.Dim(level > Open || videos == 0);
    }

    static int TurnPrice
    {
        get
        {
            int[] costs = RushBook.TurnCosts;
            // The price depends on how many turns were bought today. With ten prices and 7 turns
            // left, 3 were bought, so index 3 gives the fourth price.
            int boughtToday = costs.Length - RushState.GetBossRushCrystalTurn();
            // With no turn left the index would be one past the end, and with more turns than
            // prices it would be negative. The clamp gives the last or the first price instead.
            return costs[Math.Clamp(boughtToday, 0, costs.Length - 1)];
        }
    }

    void ShowBoss()
    {
        // Boss numbers start at 1, the list at 0.
        BossInfo boss = RushBook.Bosses[RushBook.BossNumberAt(level) - 1];
        btnBack.GameObject.SetActive(level > 1);
        btnNext.GameObject.SetActive(level < RushLadder.Levels);
        imgBoss.Sprite = boss.Portrait;
        imgBoss.Color = level > Open ? Color.Hex("#101830") : Color.White;
        locked.SetActive(level > Open);
        txtLevel.Value = Localize("title_level_with_value", level);
        txtBossName.Value = boss.Name;
        for (int i = 0; i < imgStar.Length; i++)
            imgStar[i].Sprite = Sprite.Load(i < RushBook.StarsOf(level) ? "ui/star-on" : "ui/star-off");
        // Coins depend on the league as well as the level, points on the level alone.
        txtCoinReward.Value = Number(RushBook.CoinsOf(GAMESTATE.raidLeague.league, level));
        txtPointReward.Value = Number(RushLadder.PointsOf(level));
    }

    protected override void Update()
    {
        TimeSpan left = GAMESTATE.raidLeague.Left;
        TimeSpan untilMidnight = TrustedTime.Instance.Now.Date.AddDays(1) - TrustedTime.Instance.Now;
        SetText(txtTimeEnd, Localize("rush_ends", EventTime.Text(left)));
        SetText(txtTimeRefresh, Localize("today_new_in", EventTime.Text(untilMidnight)));
        if (left <= TimeSpan.Zero)
            Hide();
    }

    static void SetText(Text text, string value)
    {
        // Update runs again and again while the countdown text often stays the same, so the label
        // is written only on a change.
        if (text.Value != value)
            text.Value = value;
    }

    /// <summary>Returns whether the player can fight. If not, shows what is missing.</summary>
    bool CheckCanPlay()
    {
        // Refuses without a message, since the popup is closing or not showed.
        if (isLeaving || !IsShowed)
            return false;
        if (RushState.BossRushShip != 0 && level <= Open)
            return true;
        // If the level is locked and the ship is missing as well, the locked level is what the
        // player is told.
        ToastManager.instance.Show(Localize(level > Open ? "rush_pass_previous" : "rush_no_ship"));
        return false;
    }

    /// <param name="otherTurns">Turns that are left for the other button.</param>
    static void ShowNoTurnsLeft(int otherTurns) =>
        ToastManager.instance.Show(Localize(otherTurns > 0 ? "clan_txt88" : "rush_out_of_turns"));

    void ClickPlay()
    {
        SoundManager.PlayClick();
        if (!CheckCanPlay())
            return;
        // Free turns are spent before crystals. If the payment fails, no turn is used and no fight
        // starts.
        if (RushState.GetBossRushFreeTurn() > 0)
        {
            RushState.AddBossRushFreeTurn(-1);
            PaidEntry.AddPayment(PaidEntry.RushFree, 1);
        }
        else if (RushState.GetBossRushCrystalTurn() == 0)
        {
            // Passes the video turns, so that the message can differ when the other button still
            // works.
            ShowNoTurnsLeft(RushState.GetBossRushVideoTurn());
            return;
        }
        else if (Purchase.TryPay(new Price(Crystals: TurnPrice), PaymentPurpose.BossRush) != null)
        {
            // Must come before the turn is counted, because that raises the price.
            PaidEntry.AddPayment(PaidEntry.RushCrystals, TurnPrice);
            RushState.AddBossRushCrystalTurn(-1);
        }
        else
            return;
        StartFight(isVideo: false);
    }

    void ClickPlayVideo()
    {
        if (!CheckCanPlay())
            return;
        if (RushState.GetBossRushVideoTurn() == 0)
        {
            ShowNoTurnsLeft(RushState.GetBossRushFreeTurn() + RushState.GetBossRushCrystalTurn());
            return;
        }
        // Calling AfterVideo only creates the iterator. Its body, which uses up the turn, does not
        // run until FreeGifts.Give steps through it.
        FreeGifts.Give(AfterVideo(), PlacementName.BossRush);
    }

    IEnumerator AfterVideo()
    {
        // Checked again because the popup may have gone, a fight may have started, or the turns
        // may have run out since the tap.
        if (!this.IsAlive() || isLeaving || RushState.GetBossRushVideoTurn() == 0)
            yield break;
        RushState.AddBossRushVideoTurn(-1);
        PaidEntry.AddPayment(PaidEntry.RushVideo, 1);
        StartFight(isVideo: true);
    }

    /// <summary>
    /// Call this only after a turn was used up, as it does not check or count any.
    /// </summary>
    void StartFight(bool isVideo)
    {
        isLeaving = true;
        // Saves the used turn before the fight begins, so that quitting during the fight does not
        // bring it back.
        MGEncryptedData.Save(false);
        Hide(() => RushFight.Begin(level, isVideo));
    }
}

/// <summary>A slot for a ship or a drone in the lobby.</summary>
public sealed class RushSeat : Component
{
    public Image picture = null!;
    public GameObject empty = null!;
    public Button button = null!;

    /// <summary>
    /// Null stands for an empty slot. Exactly one of picture and placeholder is active afterwards.
    /// </summary>
    public void Show(Sprite? craft)
    {
        picture.GameObject.SetActive(craft != null);
        empty.SetActive(craft == null);
        picture.Sprite = craft;
    }
}
