/*
 * Polls the server for the state of the boss, and draws the ranking, the prize progress and the
 * turns from the latest reply. RequestState schedules its own next call, and Show keeps each reply
 * in the state field before ShowPrize and ShowClock draw their parts. Prizes and turns come from
 * the save data through WorldBossPrizes and WorldBossTurns, so a claim is redrawn at once without
 * a new request. Playing only opens the loadout, where WorldBossBattle asks the server for the
 * fight.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Screen of the world boss, with the player's damage and the prizes for it. Each fight uses up one of a few turns, see
/// <see cref="WorldBossTurns"/>.
/// </summary>
public sealed class WorldBossScreen : SharedBossScreen
{
    public Text PlayerCountText = null!;
    public Text TotalDamageText = null!;
    public Text AllClaimedText = null!;
    public Text TurnsText = null!;
    public Text NextTurnText = null!;
    public Text NobodyText = null!;
    public Meter PrizeProgress = null!;
    public PrizeTag NextPrize = null!;
    public Button ClaimButton = null!;

    /// <summary>
    /// The last reply that was shown. A failed request leaves it in place, so the screen keeps its
    /// old content. Null until the first reply succeeds.
    /// </summary>
    ReadWorldBossResponse? state;

    protected override SharedBossState? Boss => state?.Boss;

    protected override void Start()
    {
        ClaimButton.Clicked.SetOnlyListener(ClickClaim);
        base.Start();
    }

    protected override void RequestState() =>
        WorldBossConnection.RequestState(reply =>
        {
            // The reply may arrive after the player has left the screen. Returning here also ends
            // the polling, since the next call is scheduled only below.
            if (!this.Exists())
                return;
            CallLater(RequestState, reply != null ? RefreshInterval : RetryInterval, unscaled: true);
            if (reply != null)
                Show(reply);
            else if (state == null)
                NoticeText.Value = Localize("world_boss_no_server");
        });

    void Show(ReadWorldBossResponse newState)
    {
        state = newState;
        // The request may just have found a new boss and recorded the unclaimed prizes of the last
        // one, so they are shown here.
        UnclaimedRewards.ShowRecorded();
        WorldBoss boss = newState.Boss;
        ShowBoss(boss, WorldBossConnection.GetCampaignBoss(boss));
        PlayerCountText.Value = IsOpen ? Localize("world_boss_pilots", FormatNumber(boss.FighterCount)) : "";
        TotalDamageText.Value =
            newState.OwnPlace > 0
                ? Localize("world_boss_total", FormatNumber(newState.OwnDamage), FormatNumber(newState.OwnPlace))
                : Localize("clan_boss_own_damage", 0);
        ShowPrize();
        ShowClock(boss);
        NobodyText.Value = IsOpen && newState.TopScores.Count == 0 ? Localize("clan_boss_nobody") : "";
        ShownRows.Fill(
            PlayerList,
            [
                .. newState.TopScores.Select(
                    static (player, i) =>
                        new ListEntry(
                            Avatars.GetPicture(player.Avatar),
                            $"{i + 1}. {Text.Escape(player.Name)}",
                            Localize("clan_boss_damage_dealt", FormatNumber(player.TotalDamage))
                        )
                        {
                            PlayerId = player.PlayerId,
                        }
                ),
            ]
        );
    }

    void ShowPrize()
    {
        WorldBossPrizes.Step? next = WorldBossPrizes.NextStep;
        NextPrize.Show(next?.Prize);
        PrizeProgress.GameObject.SetActive(next != null);
        ClaimButton.GameObject.SetActive(next != null);
        AllClaimedText.Value = next == null ? Localize("world_boss_all_prizes") : "";
        if (next == null)
            return;
        long damage = state!.OwnDamage;
        long previousDamage = WorldBossPrizes.PreviousStepDamage;
        // Progress counts from the last claimed step, not from zero. With two prizes claimed and
        // 15,000 damage, it is (15,000 - 10,000) / (20,000 - 10,000) = 0.5. With none claimed and
        // 35,000 damage, it would be 8.75, hence the clamp below.
        float progress = (damage - previousDamage) / (float)(next.Damage - previousDamage);
        ClaimButton.Interactable = damage >= next.Damage;
        PrizeProgress.Show(
            Math.Clamp(progress, 0, 1),
            $"{FormatNumber(Math.Min(damage, next.Damage))} / {FormatNumber(next.Damage)}",
            "gold"
        );
    }

    protected override void ShowClock(SharedBossState boss)
    {
        base.ShowClock(boss);
        bool isOpen = IsOpen;
        // Reading the count first stores the turns that have come back, which also renews the wait
        // behind the price and the time shown below.
        int turns = WorldBossTurns.Count;
        PlayButton.GameObject.SetActive(isOpen);
        FreePlayButton.GameObject.SetActive(isOpen && WorldBossTurns.CanTakeFreeTurn);
        // Without a turn the fight costs gold, so the continue key then no longer targets the
        // button.
        PlayButton.Get<ContinueKeyTarget>()!.Enabled = turns > 0;
        PricePanel.SetActive(turns == 0);
        PlainPrice.Show(PriceText, RewardType.Gold, turns == 0 ? WorldBossTurns.PriceWithoutTurn : 0);
        TurnsText.Value = turns > 0 ? Localize("world_boss_turns", turns, WorldBossTurns.MaxCount) : "";
        NextTurnText.Value =
            isOpen && turns < WorldBossTurns.MaxCount
                ? Localize("world_boss_next_turn", $@"{WorldBossTurns.TimeToNextTurn:mm\:ss}")
                : "";
    }

    protected override void ClickPlay()
    {
        SoundManager.PlayClick();
        if (IsOpen)
            PlayerNamePopup.EnsureName(() => LoadoutPopup.Instance.Show(new WorldBossBattle(state!.Boss)));
    }

    protected override void ClickFreePlay()
    {
        SoundManager.PlayClick();
        // Checked again because the button shows only what was true at the last ShowClock.
        if (WorldBossTurns.CanTakeFreeTurn)
            FreeRewards.GrantIfEnabled(AddFreeTurn(), FreeRewardPlace.BossWorld);
    }

    /// <summary>The routine of the free reward. It grants a turn to a player who has none left.</summary>
    static IEnumerator AddFreeTurn()
    {
        yield return null;
        FreeRewardCounters.CountTakenToday();
        WorldBossTurns.AddFreeTurn();
    }

    void ClickClaim()
    {
        SoundManager.PlayClick();
        // Each click claims one step. With 35,000 damage and nothing claimed, four clicks pay the
        // steps up to 30,000, then the button waits for 50,000.
        if (WorldBossPrizes.Claim(state!.OwnDamage) is { } rewards)
            RewardPopup.Instance.Show(rewards);
        ShowPrize();
    }

    public void ClickPrizes()
    {
        SoundManager.PlayClick();
        PrizeListPopup.Instance.Show(
            "event_tab_prizes",
            WorldBossPrizes.ClaimedCount,
            [
                .. WorldBossPrizes.All.Select(static step => new ListEntry(
                    step.Prize.Icon,
                    step.Prize.NameAndAmount,
                    Localize("clan_boss_damage_dealt", FormatNumber(step.Damage))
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
