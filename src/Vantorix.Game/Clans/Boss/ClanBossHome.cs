using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>The scene of the clan boss, with the damage rankings and the hour at which the boss appears.</summary>
public sealed class ClanBossHome : SharedBossHome
{
    /// <summary>Crystals for a fight beyond the free ones.</summary>
    public const int Price = 1;

    const int ClanTab = 1;
    const int HoursPerDay = 24;

    public Text txtScore = null!;
    public Text txtEntries = null!;
    public Text txtHour = null!;
    public Text txtNobody = null!;
    public GameObject hourRow = null!;
    public Button btnEarlier = null!;
    public Button btnLater = null!;
    public Button btnHour = null!;
    public HangarTab[] tabs = [];

    /// <summary>The state of the boss and of the player's fights; null until the server has answered.</summary>
    ReadClanBossConfigResponse? now;
    bool showsClans;

    /// <summary>The hour that the leader has selected, in local time; -1 until the server has answered.</summary>
    int hour = -1;

    protected override SharedBossState? Boss => now?.boss;

    protected override void Start()
    {
        btnEarlier.OnClick.Set(() => ChangeHour(-1));
        btnLater.OnClick.Set(() => ChangeHour(1));
        btnHour.OnClick.Set(ClickHour);
        for (int i = 0; i < tabs.Length; i++)
        {
            bool isClanTab = i == ClanTab;
            tabs[i]
                .button.OnClick.Set(() =>
                {
                    SoundManager.PlayClick();
                    showsClans = isClanTab;
                    rows.ScrollToTop();
                    // Remove the rows of the other tab until the server has answered.
                    shown.Hide(rows);
                    txtNobody.Value = Localize("clan_waiting");
                    ShowBoard();
                });
        }
        base.Start();
    }

    /// <summary>
    /// Settles open deals before reading, so that a fight whose reply was lost is refunded. A fight that is being
    /// entered still waits for its own reply and is left alone.
    /// </summary>
    protected override void RequestState()
    {
        if (GAMESTATE.isWaiting)
            ClanBossFight.SendReports(LoadState);
        else
            ClanDeals.Settle(
                rewards =>
                {
                    ClanDeals.Show(rewards);
                    LoadState();
                },
                RetryLater
            );
    }

    void LoadState() =>
        GameRequests.SendClanRequest(
            new ReadClanBossConfigRequest(),
            answer =>
            {
                if (!this.IsAlive())
                    return;
                now = answer;
                Show();
                Invoke(RequestState, RefreshInterval, unscaled: true);
            },
            RetryLater
        );

    void RetryLater(string problem)
    {
        if (!this.IsAlive())
            return;
        if (now == null)
            txtNotice.Value = problem;
        Invoke(RequestState, RetryInterval, unscaled: true);
    }

    void Show()
    {
        ClanBossInfo boss = now!.boss;
        ShowBoss(boss, ClanBossFight.BossOf(boss));
        bool isOpen = IsOpen;
        bool isFree = now.remainFree > 0;
        string score = Localize("clan_boss_own", Number(now.score));
        // The reward is sent by mail as soon as the boss has left.
        txtScore.Value = isOpen || now.score == 0 ? score : $"{score} · {Localize("clan_war_prize")}";
        btnPlay.GameObject.SetActive(isOpen);
        btnVideo.GameObject.SetActive(isOpen && !isFree && now.canWatch);
        btnPlay.Get<ContinueKeyTarget>()!.Enabled = isFree;
        fee.SetActive(!isFree);
        PlainPrice.Show(txtPrice, TypeRewardAll.CRYSTAL, isFree ? 0 : Price);
        txtEntries.Value = isFree ? Localize("clan_boss_free", now.remainFree) : "";
        hourRow.SetActive(!isOpen && now.isLeading);
        if (hour < 0)
            hour = LocalHour(boss.nextTime);
        ShowHour();
        ShowBoard();
        ShowClock(boss);
    }

    static TimeSpan UtcOffset => TimeZoneInfo.Local.GetUtcOffset(DateTime.UtcNow);

    static int LocalHour(long time) => (TrustedTime.DateOf(time) + UtcOffset).Hour;

    /// <summary>The boss appears on the full hour of the server, which is half past in some time zones.</summary>
    void ShowHour()
    {
        txtHour.Value = string.Create(CultureInfo.InvariantCulture, $"{hour:00}:{(UtcOffset.Minutes + 60) % 60:00}");
        btnHour.Dim(hour == LocalHour(now!.boss.nextTime));
    }

    void ShowBoard()
    {
        for (int i = 0; i < tabs.Length; i++)
        {
            bool isClanTab = i == ClanTab;
            tabs[i].Show(isClanTab == showsClans);
        }
        if (!showsClans)
        {
            Fill(now?.records ?? []);
            return;
        }
        GameRequests.SendClanRequest(
            new ReadTopClanBossRequest(),
            answer =>
            {
                if (this.IsAlive() && showsClans)
                    Fill(answer.clans);
            },
            problem =>
            {
                // Rows that are already shown stay, since old data is better than an error.
                if (this.IsAlive() && showsClans && txtNobody.Value != "")
                    txtNobody.Value = problem;
            }
        );
    }

    void Fill(List<TopClanBossRecord> records)
    {
        txtNobody.Value = records.Count == 0 ? Localize("clan_boss_nobody") : "";
        shown.Fill(rows, [.. records.Select(static (record, i) => EntryOf(i + 1, record))]);
    }

    static ClanEntry EntryOf(int place, TopClanBossRecord record)
    {
        bool isClan = record.userId == "";
        Sprite? picture = isClan ? ClanHomeManager.Emblem(record.avaOff) : Avatars.Picture(record.avaOff);
        string name = isClan ? Text.Escape(record.name) : RankingRow.NameOf(record.name);
        string about = Localize("clan_boss_dealt", Number(record.score));
        if (record.isFighting)
            about += " · " + Localize("clan_boss_fights");
        return new(picture, $"{place}. {name}", about) { Player = record.userId };
    }

    protected override void ClickPlay()
    {
        SoundManager.PlayClick();
        if (IsOpen)
            UILoadout.Instance.Show(
                new ClanBossBattle(now!.boss, now.remainFree > 0 ? ClanBossEntry.Free : ClanBossEntry.Crystal)
            );
    }

    /// <summary>Starts the fight right after the video, without the loadout screen.</summary>
    protected override void ClickVideo()
    {
        SoundManager.PlayClick();
        if (IsOpen)
            FreeGifts.Give(FightAfterVideo(), PlacementName.ClanBoss);
    }

    static IEnumerator FightAfterVideo()
    {
        yield return null;
        ItemManager.AddDailyVideoWatched();
        ClanBossFight.EnterFight(
            ClanBossEntry.Video,
            static () =>
            {
                ItemManager.ActivatePilotsForRun();
                WaitScene.LoadScene(BattleMode.ClanBoss.Loading);
            }
        );
    }

    void ChangeHour(int step)
    {
        SoundManager.PlayClick();
        hour = (hour + step + HoursPerDay) % HoursPerDay;
        ShowHour();
    }

    void ClickHour()
    {
        SoundManager.PlayClick();
        int offset = (int)Math.Floor(UtcOffset.TotalHours);
        int utcHour = (hour - offset + 2 * HoursPerDay) % HoursPerDay;
        UIWaiting.Instance.Show();
        GameRequests.SendClanRequest(
            new ModifyClanBossRequest { hour = utcHour },
            _ =>
            {
                UIWaiting.Instance.Hide((Action?)null);
                if (!this.IsAlive())
                    return;
                CancelInvoke();
                RequestState();
            },
            static problem => UIWaiting.Instance.Hide(problem)
        );
    }

    public void ClickBack()
    {
        SoundManager.PlayClick();
        WaitScene.LoadScene("ClanHome");
    }
}
