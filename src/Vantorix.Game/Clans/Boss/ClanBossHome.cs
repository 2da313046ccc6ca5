using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>The scene of the clan's boss: how he stands, who has fought him, and the way into the fight.</summary>
public sealed class ClanBossHome : Component
{
    /// <summary>In crystals, for a fight beyond the free ones.</summary>
    public const int Price = 1;

    const float SecondsBetweenLooks = 10, SecondsToNextTry = 5;

    public Text txtName = null!, txtClock = null!, txtScore = null!, txtEntries = null!, txtHour = null!, txtNotice = null!, txtNobody = null!;
    public Image portrait = null!;
    public Meter health = null!;
    public GameObject body = null!, defeated = null!, hourRow = null!, rows = null!, fee = null!;
    public Button btnPlay = null!, btnVideo = null!, btnEarlier = null!, btnLater = null!, btnHour = null!;
    public HangarTab[] tabs = [];

    readonly List<ClanRow> shown = [];
    ReadClanBossConfigResponse? now;
    bool showsClans;

    /// <summary>Where the leader's finger is, in hours of the player's own day.</summary>
    int hour = -1;

    static string Say(string key, params object?[] values) => LocalizationManager.Instance.GetLocalizedValue(key, values);
    static string Number(long value) => value.ToString("N0", CultureInfo.InvariantCulture);
    static void Click() => SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);

    static TimeSpan Until(long time) => DateTime.UnixEpoch.AddMilliseconds(time) - TimeFromToGoogle.Instance.UtcNow;

    bool IsOpen => now is { boss.currHp: > 0 } && Until(now.boss.endTime) > TimeSpan.Zero;

    protected override void Start()
    {
        SoundManager.Instance.PlayMusic(GAMESTATE.MUSIC_BOSS_WORLD, true);
        btnPlay.OnClick.Set(ClickPlay);
        btnVideo.OnClick.Set(ClickVideo);
        btnEarlier.OnClick.Set(() => Turn(-1));
        btnLater.OnClick.Set(() => Turn(1));
        btnHour.OnClick.Set(ClickHour);
        for (int i = 0; i < tabs.Length; i++)
        {
            bool clans = i == 1;
            tabs[i].button.OnClick.Set(() =>
            {
                Click();
                showsClans = clans;
                ShowBoard();
            });
        }
        portrait.Transform.TweenLocalY(portrait.Transform.LocalPosition.Y + 10, 2.4f).Ease(Ease.InOutSine).Loops(-1, pingPong: true).Unscaled();
        body.SetActive(false);
        txtNotice.Value = Say("clan_waiting");
        ClanDeals.Settle(ClanDeals.Show, static _ => { });
        Read();
    }

    /// <summary>Again and again, for the others fight too. What the last fight did goes first.</summary>
    void Read() => ClanBossFight.Tell(() => QuesselRequestBehaviour.AskClan(new ReadClanBossConfigRequest(), answer =>
    {
        if (!this.IsAlive())
            return;
        now = answer;
        Show();
        Invoke(Read, SecondsBetweenLooks, unscaled: true);
    }, problem =>
    {
        if (!this.IsAlive())
            return;
        if (now == null)
            txtNotice.Value = problem;
        Invoke(Read, SecondsToNextTry, unscaled: true);
    }));

    void Show()
    {
        ClanBossInfo boss = now!.boss;
        body.SetActive(true);
        txtNotice.Value = "";
        txtName.Value = ClanBossFight.NameOf(boss);
        portrait.Sprite = BossBook.PortraitOf(ClanBossFight.BossOf(boss));
        portrait.Color = boss.currHp == 0 ? Color.Hex("#5A6478") : Color.White;
        defeated.SetActive(boss.currHp == 0);
        health.Show((float)boss.currHp / Math.Max(1, boss.startHp), $"{Number(boss.currHp)} / {Number(boss.startHp)}", "red");
        txtScore.Value = Say("clan_boss_own", Number(now.score));
        bool isOpen = IsOpen, isFree = now.remainFree > 0;
        btnPlay.GameObject.SetActive(isOpen);
        btnVideo.GameObject.SetActive(isOpen && !isFree && now.canWatch);
        fee.SetActive(!isFree);
        txtEntries.Value = isFree ? Say("clan_boss_free", now.remainFree) : "";
        hourRow.SetActive(!isOpen && now.isLeading);
        if (hour < 0)
            hour = LocalHour(boss.nextTime);
        ShowHour();
        ShowBoard();
        ShowClock();
    }

    static int LocalHour(long time) => (DateTime.UnixEpoch.AddMilliseconds(time) + TimeZoneInfo.Local.GetUtcOffset(DateTime.UtcNow)).Hour;

    void ShowHour()
    {
        txtHour.Value = string.Create(CultureInfo.InvariantCulture, $"{hour:00}:00");
        btnHour.Dim(hour == LocalHour(now!.boss.nextTime));
    }

    protected override void Update() => ShowClock();

    void ShowClock()
    {
        if (now == null)
            return;
        string time = EventTime.Text(Until(IsOpen ? now.boss.endTime : now.boss.nextTime));
        string text = Say(IsOpen ? "clan_boss_goes" : "clan_boss_comes", time);
        if (txtClock.Value != text)
            txtClock.Value = text;
    }

    void ShowBoard()
    {
        for (int i = 0; i < tabs.Length; i++)
            tabs[i].Show(i == 1 == showsClans);
        if (!showsClans)
            Fill(now?.records ?? []);
        else
            QuesselRequestBehaviour.AskClan(new ReadTopClanBossRequest(), answer =>
            {
                if (this.IsAlive() && showsClans)
                    Fill(answer.clans);
            });
    }

    void Fill(List<TopClanBossRecord> records)
    {
        txtNobody.Value = records.Count == 0 ? Say("clan_boss_nobody") : "";
        while (shown.Count < records.Count)
            shown.Add(Templates.Create("UI/ClanRow", parent: rows.Transform).Get<ClanRow>()!);
        for (int i = 0; i < shown.Count; i++)
        {
            shown[i].GameObject.SetActive(i < records.Count);
            if (i < records.Count)
                shown[i].Show(EntryOf(i + 1, records[i]));
        }
    }

    static ClanEntry EntryOf(int place, TopClanBossRecord record)
    {
        bool isClan = record.userId == "";
        string about = Say("clan_boss_dealt", Number(record.score));
        return new(isClan ? ClanHomeManager.Emblem(record.avaOff) : Avatars.Picture(record.avaOff), $"{place}. {Text.Escape(record.name)}", record.isFighting ? $"{about} · {Say("clan_boss_fights")}" : about) { Player = record.userId };
    }

    void ClickPlay()
    {
        Click();
        if (IsOpen)
            UICustomItem.Instance.Show(new ClanBossBattle(now!.boss, now.remainFree > 0 ? ClanBossEntry.Free : ClanBossEntry.Crystal));
    }

    /// <summary>A video leads straight into the fight, with what the ship has.</summary>
    void ClickVideo()
    {
        Click();
        if (IsOpen)
            IronSourceManager.ShowVideoAds(FlyAfterVideo(), PlacementName.ClanBoss);
    }

    static IEnumerator FlyAfterVideo()
    {
        yield return null;
        ItemManager.SetDailyVideoWatched(1);
        ClanDeals.Make(ClanDeals.MeetBoss, new() { entry = ClanBossEntry.Video }, static () => WaitScene.LoadScene(BattleMode.ClanBoss.Loading));
    }

    void Turn(int by)
    {
        Click();
        hour = (hour + by + 24) % 24;
        ShowHour();
    }

    void ClickHour()
    {
        Click();
        int offset = (int)TimeZoneInfo.Local.GetUtcOffset(DateTime.UtcNow).TotalHours;
        UIWating.Instance.Show();
        QuesselRequestBehaviour.AskClan(new ModifyClanBossRequest { hour = (hour - offset + 48) % 24 }, _ =>
        {
            UIWating.Instance.Hide((Action?)null);
            if (!this.IsAlive())
                return;
            CancelInvoke();
            Read();
        }, static problem => UIWating.Instance.Hide(problem));
    }

    public void ClickBack()
    {
        Click();
        WaitScene.LoadScene("ClanHome");
    }
}
