using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>The scene of the clan boss, with the damage rankings and the hour at which the boss appears.</summary>
public sealed class ClanBossScreen : SharedBossScreen
{
    /// <summary>Crystals for a fight beyond the free ones.</summary>
    public const int FightCrystalPrice = 1;

    const int ClanTab = 1;
    const int HoursPerDay = 24;
    const int MinutesPerHour = 60;

    public Text OwnDamageText = null!;
    public Text FreeFightsText = null!;
    public Text HourText = null!;
    public Text EmptyRankingText = null!;
    public GameObject HourRow = null!;
    public Button EarlierButton = null!;
    public Button LaterButton = null!;
    public Button SaveHourButton = null!;
    public HangarTab[] Tabs = [];

    /// <summary>The state of the boss and of the player's fights; null until the server has answered.</summary>
    ReadClanBossResponse? bossState;
    bool isClanTabOpen;

    /// <summary>The hour that the leader has selected, in local time; -1 until the server has answered.</summary>
    int selectedHour = -1;

    protected override SharedBossState? Boss => bossState?.Boss;

    protected override void Start()
    {
        EarlierButton.Clicked.SetOnlyListener(() => ChangeHour(-1));
        LaterButton.Clicked.SetOnlyListener(() => ChangeHour(1));
        SaveHourButton.Clicked.SetOnlyListener(SaveHour);
        for (int i = 0; i < Tabs.Length; i++)
        {
            bool isClanTab = i == ClanTab;
            Tabs[i]
                .Button.Clicked.SetOnlyListener(() =>
                {
                    SoundManager.PlayClick();
                    isClanTabOpen = isClanTab;
                    PlayerList.ScrollToTop();
                    // Remove the rows of the other tab until the server has answered.
                    ShownRows.HideUntilFilled(PlayerList);
                    EmptyRankingText.Value = Localize("loading_one_moment");
                    ShowRanking();
                });
        }
        base.Start();
    }

    protected override void RequestState()
    {
        // While the player enters a fight, a waiting screen is open until the server replies. Settling would refund
        // that fight, as if its reply had been lost.
        bool isEnteringFight = OpenScreens.IsWaitingForServer;
        if (isEnteringFight)
        {
            ClanBossFight.SendReports(LoadState);
            return;
        }
        ClanDeals.SettleOutstanding(
            rewards =>
            {
                ClanDeals.ShowRewards(rewards);
                LoadState();
            },
            RetryLater
        );
    }

    void LoadState() =>
        ClanRequests.Send(
            new ReadClanBossRequest(),
            answer =>
            {
                if (!this.Exists())
                    return;
                bossState = answer;
                Show();
                CallLater(RequestState, RefreshInterval, unscaled: true);
            },
            RetryLater
        );

    void RetryLater(string problem)
    {
        if (!this.Exists())
            return;
        if (bossState == null)
            NoticeText.Value = problem;
        CallLater(RequestState, RetryInterval, unscaled: true);
    }

    void Show()
    {
        ClanBossInfo boss = bossState!.Boss;
        ShowBoss(boss, ClanBossFight.GetCampaignBoss(boss));
        bool isOpen = IsOpen;
        bool isFree = bossState.FreeFightsLeft > 0;
        string ownDamage = Localize("clan_boss_own_damage", FormatNumber(bossState.OwnDamage));
        // The reward is sent by mail as soon as the boss has left.
        bool hasReward = !isOpen && bossState.OwnDamage != 0;
        OwnDamageText.Value = hasReward ? $"{ownDamage} · {Localize("clan_battle_prize")}" : ownDamage;
        PlayButton.GameObject.SetActive(isOpen);
        FreePlayButton.GameObject.SetActive(isOpen && !isFree && bossState.CanGetFreeFight);
        PlayButton.Get<ContinueKeyTarget>()!.Enabled = isFree;
        PricePanel.SetActive(!isFree);
        PlainPrice.Show(PriceText, RewardType.Crystal, isFree ? 0 : FightCrystalPrice);
        FreeFightsText.Value = isFree ? Localize("clan_boss_free_turns", bossState.FreeFightsLeft) : "";
        HourRow.SetActive(!isOpen && bossState.CanChooseHour);
        if (selectedHour < 0)
            selectedHour = ToLocalHour(boss.NextBossTime);
        ShowHour();
        ShowRanking();
        ShowClock(boss);
    }

    static TimeSpan UtcOffset => TimeZoneInfo.Local.GetUtcOffset(DateTime.UtcNow);

    static int ToLocalHour(long time) => (TrustedTime.ToDate(time) + UtcOffset).Hour;

    void ShowHour()
    {
        // The boss appears on the full hour of the server, which is half past in some time zones.
        int minute = Wrap(UtcOffset.Minutes, MinutesPerHour);
        HourText.Value = string.Create(CultureInfo.InvariantCulture, $"{selectedHour:00}:{minute:00}");
        SaveHourButton.Dim(selectedHour == ToLocalHour(bossState!.Boss.NextBossTime));
    }

    /// <summary>
    /// Shows the ranking of the open tab: the members of the own clan, or all clans, which must be requested first.
    /// </summary>
    void ShowRanking()
    {
        for (int i = 0; i < Tabs.Length; i++)
        {
            bool isClanTab = i == ClanTab;
            Tabs[i].SetOpen(isClanTab == isClanTabOpen);
        }
        if (isClanTabOpen)
            RequestClanRanking();
        else
            FillRanking(bossState?.MemberScores ?? []);
    }

    void RequestClanRanking() =>
        ClanRequests.Send(
            new ReadClanBossLeaderboardRequest(),
            answer =>
            {
                if (this.Exists() && isClanTabOpen)
                    FillRanking(answer.ClanScores);
            },
            problem =>
            {
                // Rows that are already shown stay, since old data is better than an error.
                if (this.Exists() && isClanTabOpen && EmptyRankingText.Value != "")
                    EmptyRankingText.Value = problem;
            }
        );

    void FillRanking(List<ClanBossScore> scores)
    {
        EmptyRankingText.Value = scores.Count == 0 ? Localize("clan_boss_nobody") : "";
        ShownRows.Fill(PlayerList, [.. scores.Select(static (score, i) => CreateEntry(i + 1, score))]);
    }

    /// <summary>Returns the row of a member, or of a whole clan, which has no player id.</summary>
    static ListEntry CreateEntry(int place, ClanBossScore score)
    {
        bool isClan = score.PlayerId == "";
        Sprite? picture = isClan
            ? ClanScreen.GetEmblemSprite(score.AvatarOrEmblem)
            : Avatars.GetPicture(score.AvatarOrEmblem);
        string name = isClan ? Text.Escape(score.Name) : RankingRow.GetDisplayName(score.Name);
        string description = Localize("clan_boss_damage_dealt", FormatNumber(score.Damage));
        if (score.IsFighting)
            description += " · " + Localize("clan_boss_is_fighting");
        return new(picture, $"{place}. {name}", description) { PlayerId = score.PlayerId };
    }

    protected override void ClickPlay()
    {
        SoundManager.PlayClick();
        if (!IsOpen)
            return;
        ClanBossEntry entry = bossState!.FreeFightsLeft > 0 ? ClanBossEntry.Free : ClanBossEntry.Crystal;
        LoadoutPopup.Instance.Show(new ClanBossBattle(bossState.Boss, entry));
    }

    /// <summary>Starts a fight that is a free reward, without the loadout screen.</summary>
    protected override void ClickFreePlay()
    {
        SoundManager.PlayClick();
        if (IsOpen)
            FreeRewards.GrantIfEnabled(EnterFreeFight(), FreeRewardPlace.ClanBoss);
    }

    static IEnumerator EnterFreeFight()
    {
        yield return null;
        FreeRewardCounters.CountTakenToday();
        ClanBossFight.EnterFight(
            ClanBossEntry.FreeReward,
            static () =>
            {
                PlayerEnergy.ActivatePilotsForFree();
                LoadingOverlay.LoadScene(BattleMode.ClanBoss.LoadingScene);
            }
        );
    }

    /// <summary>Brings a time of the clock into its range: with 24 hours, -1 becomes 23, and 24 becomes 0.</summary>
    static int Wrap(int value, int length) => (value % length + length) % length;

    void ChangeHour(int step)
    {
        SoundManager.PlayClick();
        selectedHour = Wrap(selectedHour + step, HoursPerDay);
        ShowHour();
    }

    void SaveHour()
    {
        SoundManager.PlayClick();
        int hoursAheadOfUtc = (int)Math.Floor(UtcOffset.TotalHours);
        int utcHour = Wrap(selectedHour - hoursAheadOfUtc, HoursPerDay);
        WaitingPopup.Instance.Show();
        ClanRequests.Send(
            new SetClanBossHourRequest { UtcHour = utcHour },
            _ =>
            {
                WaitingPopup.Instance.Finish();
                if (!this.Exists())
                    return;
                CancelCalls();
                RequestState();
            },
            static problem => WaitingPopup.Instance.FinishWithError(problem)
        );
    }

    public void ClickBack()
    {
        SoundManager.PlayClick();
        LoadingOverlay.LoadScene("Clan");
    }
}
