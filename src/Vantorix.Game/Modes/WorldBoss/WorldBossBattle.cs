namespace Vantorix.Game;

/// <summary>Loadout for the world boss. It uses up a turn only after the server has accepted the fight.</summary>
sealed class WorldBossBattle(WorldBoss boss)
    : SharedBossBattle(BattleMode.WorldBoss, WorldBossConnection.GetCampaignBoss(boss))
{
    public override string Description => Localize("world_boss_about");

    public override Prize? EntranceFee =>
        WorldBossTurns.Count == 0 ? new(RewardType.Gold, WorldBossTurns.PriceWithoutTurn) : null;

    public override IEnumerable<PossibleReward> PossibleRewards =>
        WorldBossPrizes.NextStep is { } step ? [new(step.Prize)] : [];

    /// <summary>Asks the server for the fight, then takes the turn or the gold for it, and starts the battle.</summary>
    public override void Enter(Action startBattle)
    {
        if (WorldBossTurns.Count == 0 && !Wallet.HasGold(WorldBossTurns.PriceWithoutTurn))
        {
            OfferMissingGold();
            return;
        }
        WaitingPopup.Instance.Show();
        WorldBossConnection.SendRequest<StartWorldBossFightResponse>(
            new StartWorldBossFightRequest
            {
                Name = ProgressStore.GetPlayerName(Localize("title_player")),
                Avatar = Avatars.ChosenAvatar,
            },
            reply =>
            {
                if (reply == null)
                    WaitingPopup.Instance.FinishWithError(Localize("world_boss_no_server"));
                else
                    PayAndStart(reply, startBattle);
            }
        );
    }

    static void PayAndStart(StartWorldBossFightResponse reply, Action startBattle)
    {
        WorldBossConnection.StoreFight(reply);
        if (WorldBossTurns.UseOrBuyTurn() is not { } paidSeconds)
        {
            // The response has corrected the clock, and with it the price.
            WaitingPopup.Instance.Finish(OfferMissingGold);
            return;
        }
        PaidEntry.AddPayment(PaidEntry.WorldBoss, paidSeconds);
        WaitingPopup.Instance.Finish();
        startBattle();
    }

    static void OfferMissingGold() => PurchasePopup.OfferMissingGold(WorldBossTurns.PriceWithoutTurn);
}
