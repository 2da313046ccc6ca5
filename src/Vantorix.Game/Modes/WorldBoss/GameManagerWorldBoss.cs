/*
 * Shows the world boss with the player's damage and prizes, and tells the home screen about him.
 * On the boss screen, RequestState asks for the state again and again, and Show keeps each answer
 * in now and draws it with the help of the base class. ShowPrize and the click handlers read the
 * same field. On the home screen, CheckWorldBoss asks less often, then refreshes the entries and
 * announces the lucky winner. HomeEntries gets its number, texts and phase from the boss and
 * damage held in GAMESTATE.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Screen of the world boss, with the player's damage and the prizes for it.</summary>
public sealed class GameManagerWorldBoss : SharedBossHome
{
    public Text txtPilots = null!;
    public Text txtTotal = null!;
    public Text txtPrize = null!;
    public Text txtTurns = null!;
    public Text txtNext = null!;
    public Text txtNobody = null!;
    public Meter progress = null!;
    public PrizeTag prize = null!;
    public Button btnClaim = null!;

    /// <summary>
    /// The last answer, or null before the first. It survives failed requests, so the screen keeps
    /// its content when the server is silent.
    /// </summary>
    ReadWorldBossConfigResponse? now;

    /// <summary>
    /// Hands the state to the base class, which must expect null until the first answer.
    /// </summary>
    protected override SharedBossState? Boss => now?.boss;

    protected override void Start()
    {
        btnClaim.OnClick.Set(ClickClaim);
        base.Start();
    }

    protected override void RequestState() =>
        WorldBossFight.Read(answer =>
        {
            // Returning before Invoke also stops the repeated requests when the screen is gone.
            if (!this.IsAlive())
                return;
            // Each answer schedules the next request, so two of them never overlap. Unscaled time
            // keeps this going at any game speed.
            Invoke(RequestState, answer != null ? RefreshInterval : RetryInterval, unscaled: true);
            if (answer != null)
                Show(answer);
            else if (now == null)
                txtNotice.Value = Localize("world_boss_no_server");
        });

    void Show(ReadWorldBossConfigResponse answer)
    {
        // Must be set before the calls below, because ShowPrize reads the damage from it.
        now = answer;
        UnclaimedRewards.ShowRecorded();
        WorldBossConfig boss = answer.boss;
        ShowBoss(boss, WorldBossFight.BossOf(boss));
        txtPilots.Value = IsOpen ? Localize("world_boss_pilots", Number(boss.userCount)) : "";
        // A rank of 0 or less means that there is no place to show, so the text says 0 damage.
        txtTotal.Value =
            answer.rank > 0
                ? Localize("world_boss_total", Number(answer.totalDamage), Number(answer.rank))
                : Localize("clan_boss_own", 0);
        ShowPrize();
        ShowClock(boss);
        txtNobody.Value = IsOpen && answer.records.Count == 0 ? Localize("clan_boss_nobody") : "";
        // Places come from the order of the answer: the first record gets 1. Nothing is sorted
        // here.
        shown.Fill(
            rows,
            [
                .. answer.records.Select(
                    static (user, i) =>
                        new ClanEntry(
                            Avatars.Picture(user.avaOff),
                            $"{i + 1}. {Text.Escape(user.name)}",
                            Localize("clan_boss_dealt", Number(user.totalDamage))
                        )
                        {
                            Player = user.id,
                        }
                ),
            ]
        );
    }

    void ShowPrize()
    {
        // Null when no step is left. A text then replaces the meter and the claim button.
        WorldBossPrizes.Step? next = WorldBossPrizes.Next;
        prize.Show(next?.Prize);
        progress.GameObject.SetActive(next != null);
        btnClaim.GameObject.SetActive(next != null);
        txtPrize.Value = next == null ? Localize("world_boss_all") : "";
        if (next == null)
            return;
        long total = now!.totalDamage;
        long before = WorldBossPrizes.PreviousDamage;
        // The button is visible from the start of a step, but can be pressed only when the damage
        // is reached.
        btnClaim.Interactable = total >= next.Damage;
        // The meter covers only the way from the previous step, while the text counts from zero.
        // With steps at 200 and 500 and a total of 350, it shows 150 / 300 = 0.5 beside "350 /
        // 500". At 600 it is held at 1, with "500 / 500", until the prize is claimed.
        progress.Show(
            Math.Clamp((total - before) / (float)(next.Damage - before), 0, 1),
            $"{Number(Math.Min(total, next.Damage))} / {Number(next.Damage)}",
            "gold"
        );
    }

    /// <summary>
    /// Holds what depends on the time or on the turns, so that it can be refreshed without a new
    /// answer.
    /// </summary>
    protected override void ShowClock(SharedBossState boss)
    {
        base.ShowClock(boss);
        bool isOpen = IsOpen;
        int turns = WorldBossTurns.Count;
        btnPlay.GameObject.SetActive(isOpen);
        btnVideo.GameObject.SetActive(isOpen && WorldBossTurns.CanWatchVideo);
        // Without turns the play button stays visible beside the fee, but its key target is off.
        btnPlay.Get<ContinueKeyTarget>()!.Enabled = turns > 0;
        fee.SetActive(turns == 0);
        PlainPrice.Show(txtPrice, TypeRewardAll.GOLD, turns == 0 ? WorldBossTurns.Price : 0);
        txtTurns.Value = turns > 0 ? Localize("world_boss_turns", turns, WorldBossTurns.MaxTurns) : "";
        // Shown only while a turn can still be gained. The backslash makes the colon literal, so 4
        // minutes and 5 seconds give "04:05".
        txtNext.Value =
            isOpen && turns < WorldBossTurns.MaxTurns
                ? Localize("world_boss_next_turn", $@"{WorldBossTurns.TimeToNextTurn:mm\:ss}")
                : "";
    }

    protected override void ClickPlay()
    {
        SoundManager.PlayClick();
        // The battle is created in the callback, so it takes the boss from the newest answer at
        // that moment, not from the one at the click.
        if (IsOpen)
            UIInputName.EnsureName(() => UILoadout.Instance.Show(new WorldBossBattle(now!.boss)));
    }

    protected override void ClickVideo()
    {
        SoundManager.PlayClick();
        if (WorldBossTurns.CanWatchVideo)
            FreeGifts.Give(AddVideoTurn(), PlacementName.BossWorld);
    }

    /// <summary>
    /// An iterator, so nothing happens until the receiver steps through it. The video is counted
    /// and the turn added only when it is resumed after the first yield.
    /// </summary>
    static IEnumerator AddVideoTurn()
    {
        yield return null;
        ItemManager.AddDailyVideoWatched();
        WorldBossTurns.AddVideoTurn();
    }

    void ClickClaim()
    {
        SoundManager.PlayClick();
        // Null means that nothing was claimed, so no window opens. The prize is redrawn either
        // way.
        if (WorldBossPrizes.Claim(now!.totalDamage) is { } rewards)
            UIRewardAll.instance.Show(rewards);
        ShowPrize();
    }

    public void ClickPrizes()
    {
        SoundManager.PlayClick();
        UIPrizeList.Instance.Show(
            "event_tab_prizes",
            WorldBossPrizes.TakenCount,
            [
                .. WorldBossPrizes.All.Select(static step => new ClanEntry(
                    step.Prize.Icon,
                    ClanTexts.Of(step.Prize),
                    Localize("clan_boss_dealt", Number(step.Damage))
                )),
            ]
        );
    }

    public void ClickBack()
    {
        SoundManager.PlayClick();
        SceneHistory.GoBack();
    }
}

public partial class HomeController
{
    /// <summary>
    /// In seconds, on the unscaled clock.
    /// </summary>
    const float BossCheckInterval = 120;

    double nextBossCheck;

    /// <summary>Checks whether there is a world boss, and a prize for the player.</summary>
    void CheckWorldBoss()
    {
        if (!HomeEntries.WorldBoss.IsOpen || !GAMESTATE.isBossWorld || !ServerLink.IsUp)
            return;
        // A boss who is due does not wait for the interval, so the home screen learns of him soon
        // after his start.
        if (Time.UnscaledNow < nextBossCheck && !HomeEntries.IsBossDue)
            return;
        // Set when the request is sent, not when it is answered. A request at second 300 blocks
        // the next until 420 even if it fails, unless a boss is due.
        nextBossCheck = Time.UnscaledNow + BossCheckInterval;
        WorldBossFight.Read(answer =>
        {
            if (answer == null || !this.IsAlive())
                return;
            RefreshEntries();
            AnnounceLuckyWinner(answer.boss);
        });
    }

    /// <summary>Announces the lucky winner once for each defeated boss. The winner also gets mail.</summary>
    static void AnnounceLuckyWinner(WorldBossConfig boss)
    {
        const string AnnouncedKey = "IdUserLucky";
        // An empty id means that there is no winner to announce. Only the id of the last announced
        // boss is stored, which is enough to skip him at later checks.
        if (boss.luckyId == "" || MGEncryptedData.GetInt(AnnouncedKey) == boss.id)
            return;
        MGEncryptedData.SetInt(AnnouncedKey, boss.id);
        ToastManager.instance.ShowInTurn(
            boss.luckyId == GAMESTATE.user_id
                ? Localize("world_lucky_own")
                : Localize("world_lucky", Text.Escape(boss.luckyName))
        );
    }
}

public static partial class HomeEntries
{
    /// <summary>
    /// The news count adds 1 to the waiting prizes while a boss is active whom the player has not
    /// damaged yet. With two prizes waiting and some damage done, it is 2.
    /// </summary>
    public static readonly HomeEntry WorldBoss = new("world_boss", "icons/world-boss", HomePlace.Left, 62)
    {
        Level = 34,
        Scene = "BossWorldLoopy",
        IsNeeded = static () => GAMESTATE.isBossWorld,
        NewsCount = static () =>
            WorldBossPrizes.Waiting(GAMESTATE.bossWorldDamage)
            + (IsBossActive && GAMESTATE.bossWorldDamage == 0 ? 1 : 0),
        Note = WorldBossNote,
    };

    static string WorldBossNote()
    {
        if (GAMESTATE.bossWorld is not { } boss)
            return "";
        // A defeated boss is not active, so the text changes to the next start even before his end
        // time.
        return IsBossActive
            ? EventTime.Text(TimeUntil(boss.endTime))
            : Localize("world_boss_soon", EventTime.Text(TimeUntil(boss.nextTime)));
    }

    /// <summary>Returns the time for the list of events.</summary>
    public static string WorldBossTimeText()
    {
        if (GAMESTATE.bossWorld is not { } boss)
            return "";
        return IsBossActive
            ? Localize("txt_end_in", EventTime.Text(TimeUntil(boss.endTime)))
            : Localize("event_begins_in", EventTime.Text(TimeUntil(boss.nextTime)));
    }

    /// <summary>
    /// Zero or negative once the time has come, which IsBossDue and IsBossActive rely on.
    /// </summary>
    static TimeSpan TimeUntil(long time) => TrustedTime.DateOf(time) - TrustedTime.Instance.UtcNow;

    /// <summary>Whether the home screen does not know the boss's state yet.</summary>
    internal static bool IsBossUnknown => WorldBoss.IsOpen && GAMESTATE.isBossWorld && GAMESTATE.bossWorld == null;

    /// <summary>Whether the next boss has started, but the server has not sent it yet.</summary>
    internal static bool IsBossDue => GAMESTATE.bossWorld is { } boss && TimeUntil(boss.nextTime) <= TimeSpan.Zero;

    /// <summary>
    /// Needs both health left and time left. It is false while no state is known.
    /// </summary>
    internal static bool IsBossActive =>
        GAMESTATE.bossWorld is { currHp: > 0 } boss && TimeUntil(boss.endTime) > TimeSpan.Zero;
}
