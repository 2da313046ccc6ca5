/*
 * Runs the scene of the world boss. Start sets up the buttons and calls Read, which asks the
 * server for the boss's state and schedules itself again after each answer. Show keeps the answer
 * in now and draws it, and the clock, the prize and the clicks work from that field until the next
 * answer replaces it. Update redraws the clock in between, so the buttons follow the time without
 * a new answer. Turns and prize steps are kept outside, in WorldBossTurns and WorldBossPrizes.
 */
using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>The scene of the world's boss: how he stands, what the player has done to him, and the way into the fight.</summary>
public sealed class GameManagerBossWord : Component
{
    /// <summary>
    /// The next request follows 10 seconds after an answer, but 5 seconds after a failure.
    /// </summary>
    const float SecondsBetweenLooks = 10, SecondsToNextTry = 5;

    public Text txtName = null!, txtClock = null!, txtPilots = null!, txtTotal = null!, txtPrize = null!, txtTurns = null!, txtPrice = null!, txtNotice = null!;
    public Image portrait = null!;
    public Meter health = null!, progress = null!;
    public PrizeTag prize = null!;
    public GameObject body = null!, defeated = null!, rows = null!, fee = null!;
    public Button btnPlay = null!, btnVideo = null!, btnClaim = null!;

    readonly List<ClanRow> shown = [];
    /// <summary>
    /// The last answer, or null before the first. A failed request leaves it as it is, so the old
    /// state stays on screen.
    /// </summary>
    ReadWorldBossConfigResponse? now;

    static string Say(string key, params object?[] values) => LocalizationManager.Instance.GetLocalizedValue(key, values);
    static string Number(long value) => value.ToString("N0", CultureInfo.InvariantCulture);
    static void Click() => SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
    /// <summary>
    /// Takes milliseconds since the Unix epoch in UTC. The result is negative once that time has
    /// passed.
    /// </summary>
    static TimeSpan Until(long time) => DateTime.UnixEpoch.AddMilliseconds(time) - TimeFromToGoogle.Instance.UtcNow;

    /// <summary>
    /// The health is as old as the last answer, but the time is compared anew at each call. So the
    /// fight closes on time even between two answers.
    /// </summary>
    bool IsOpen => now is { boss.currHp: > 0 } && Until(now.boss.endTime) > TimeSpan.Zero;

    protected override void Start()
    {
        SoundManager.Instance.PlayMusic(GAMESTATE.MUSIC_BOSS_WORLD, true);
        btnPlay.OnClick.Set(ClickPlay);
        btnVideo.OnClick.Set(ClickVideo);
        btnClaim.OnClick.Set(ClickClaim);
        portrait.Transform.TweenLocalY(portrait.Transform.LocalPosition.Y + 10, 2.4f).Ease(Ease.InOutSine).Loops(-1, pingPong: true).Unscaled();
        body.SetActive(false);
        txtNotice.Value = Say("clan_waiting");
        Read();
    }

    /// <summary>Again and again, for the whole world fights. What the last fight did goes first.</summary>
    void Read() => WorldBossFight.Tell(() => QuesselRequestBehaviour.AskWorldBoss<ReadWorldBossConfigResponse>(new ReadWorldBossConfigRequest(), answer =>
    {
        // Leaving before Invoke also ends the chain of requests once the scene is gone.
        if (!this.IsAlive())
            return;
        // Scheduled from the answer and not by a fixed timer, so a slow server never has two of
        // these requests waiting.
        Invoke(Read, answer != null ? SecondsBetweenLooks : SecondsToNextTry, unscaled: true);
        if (answer != null)
            Show(answer);
        else if (now == null)
            txtNotice.Value = Say("world_boss_no_server");
    }));

    void Show(ReadWorldBossConfigResponse answer)
    {
        (now, GAMESTATE.bossWorld) = (answer, answer.boss);
        // Must come before ShowPrize, which reads the next step from WorldBossPrizes.
        WorldBossPrizes.Meet(answer.boss.id);
        WorldBossConfig boss = answer.boss;
        body.SetActive(true);
        txtNotice.Value = "";
        bool isDead = boss.currHp == 0;
        txtName.Value = SharedBoss.NameOf(WorldBossFight.BossOf(boss));
        (portrait.Sprite, portrait.Color) = (BossBook.PortraitOf(WorldBossFight.BossOf(boss)), isDead ? Color.Hex("#5A6478") : Color.White);
        defeated.SetActive(isDead);
        // The lower limit of 1 avoids a division by zero. With 250 of 1000 health left, the meter
        // stands at 0.25.
        health.Show((float)boss.currHp / Math.Max(1, boss.startHp), $"{Number(boss.currHp)} / {Number(boss.startHp)}", "red");
        txtPilots.Value = IsOpen ? Say("world_boss_pilots", Number(boss.userCount)) : "";
        // Without a rank above 0, the text for the player's own damage is shown with 0.
        txtTotal.Value = answer.rank > 0 ? Say("world_boss_total", Number(answer.totalDamage), Number(answer.rank)) : Say("clan_boss_own", 0);
        ShowPrize();
        ShowClock();
        // Rows are created only when an answer has more records than any before, and are used
        // again later. If 12 records are followed by 9, the last three rows are hidden and not
        // destroyed.
        while (shown.Count < answer.records.Count)
            shown.Add(Templates.Create("UI/ClanRow", parent: rows.Transform).Get<ClanRow>()!);
        for (int i = 0; i < shown.Count; i++)
        {
            shown[i].GameObject.SetActive(i < answer.records.Count);
            if (answer.records.ElementAtOrDefault(i) is { } user)
                shown[i].Show(new(Avatars.Picture(user.avaOff), $"{i + 1}. {Text.Escape(user.name)}", Say("clan_boss_dealt", Number(user.totalDamage))) { Player = user.id });
        }
    }

    void ShowPrize()
    {
        // Null when no step is left. The meter and the claim button then give way to a text.
        WorldBossPrizes.Step? next = WorldBossPrizes.Next;
        prize.Show(next?.Prize);
        progress.GameObject.SetActive(next != null);
        btnClaim.GameObject.SetActive(next != null);
        txtPrize.Value = next == null ? Say("world_boss_all") : "";
        if (next == null)
            return;
        long total = now!.totalDamage, before = WorldBossPrizes.Before;
        btnClaim.Interactable = total >= next.Damage;
        // The meter starts at the previous step, while the text counts from zero. With steps at
        // 1000 and 3000 and a total of 1500, it shows 500 / 2000 = 0.25 beside "1,500 / 3,000". A
        // total beyond the step stays at a full meter and "3,000 / 3,000" until the prize is
        // claimed.
        progress.Show(Math.Clamp((total - before) / (float)(next.Damage - before), 0, 1), $"{Number(Math.Min(total, next.Damage))} / {Number(next.Damage)}", "gold");
    }

    protected override void Update() => ShowClock();

    void ShowClock()
    {
        if (now == null)
            return;
        bool isOpen = IsOpen;
        int turns = WorldBossTurns.Count;
        // Counts down to the end of an open fight, and otherwise to the start of the next one.
        txtClock.Value = Say(isOpen ? "clan_boss_goes" : "clan_boss_comes", EventTime.Text(Until(isOpen ? now.boss.endTime : now.boss.nextTime)));
        btnPlay.GameObject.SetActive(isOpen);
        btnVideo.GameObject.SetActive(isOpen && WorldBossTurns.CanWatch);
        fee.SetActive(turns == 0);
        txtPrice.Value = turns == 0 ? Number(WorldBossTurns.Price) : "";
        txtTurns.Value = turns > 0 ? Say("world_boss_turns", turns, WorldBossTurns.Most) : "";
    }

    void ClickPlay()
    {
        Click();
        // Checked again at the click, since the time may have run out after the button was last
        // drawn.
        if (IsOpen)
            UICustomItem.Instance.Show(new WorldBossBattle(now!.boss));
    }

    void ClickVideo()
    {
        Click();
        if (WorldBossTurns.CanWatch)
            IronSourceManager.ShowVideoAds(TakeTurn(), PlacementName.BossWorld);
    }

    /// <summary>
    /// An iterator: nothing in it runs until the receiver steps through it, and the turn is added
    /// only when it is resumed after the first yield.
    /// </summary>
    static IEnumerator TakeTurn()
    {
        yield return null;
        ItemManager.SetDailyVideoWatched(1);
        WorldBossTurns.AddByVideo();
    }

    void ClickClaim()
    {
        Click();
        // Claim gives null if there is nothing to pay, and then no window opens.
        if (WorldBossPrizes.Claim(now!.totalDamage) is { } rewards)
            UIRewardAll.instance.Show(rewards);
        // Drawn again at once, because a claim can change the next step and the next answer may be
        // seconds away.
        ShowPrize();
    }

    public void ClickBack()
    {
        Click();
        WaitScene.LoadScene("Home");
    }
}

public static partial class HomeWays
{
    /// <summary>
    /// IsWanted is a function, so the flag is read each time it is asked for and not just once when
    /// the class is set up.
    /// </summary>
    public static readonly HomeWay WorldBoss = new("world_boss", "icons/boss", HomePlace.Left, 62)
    {
        Level = 34,
        Scene = "BossWorldLoopy",
        IsWanted = static () => GAMESTATE.isBossWorld,
    };
}
