/*
 * Pairs, for a reward id, a function that reads the owned amount with one that changes it.
 * CreateAccess asks the finders in turn and takes the first answer that is not null, with NoAccess
 * as the last resort, so its callers need no null check. A finder may also return NoAccess itself,
 * as for quest points, which ends the search: such items read as 0 and ignore changes. An
 * ItemAccess holds no amount of its own. Its functions go to the wallet, the stocks or the saved
 * data at each call, so a kept instance still reads current values.
 */
namespace Vantorix.Game;

// For each item, how its owned amount is read and changed. Single items come first, and then those that exist for each
// ship, wing or pilot.
public static partial class Rewards
{
    /// <summary>
    /// Adds an amount to what the player owns. A negative amount takes it away. The source and the token are for the
    /// statistics and the log.
    /// </summary>
    delegate void Change(int amount, TransactionSource source, string? bindingToken);

    /// <summary>How to read and how to change the owned amount of an item.</summary>
    /// <param name="IsUnlock">Whether the item can be owned only once.</param>
    sealed record ItemAccess(Func<int> Owned, Change Change, bool IsUnlock = false);

    /// <summary>For ids that stand for nothing that can be owned.</summary>
    static readonly ItemAccess NoAccess = new(static () => 0, static (amount, source, token) => { });

    /// <summary>An item of which the player can own any number.</summary>
    static ItemAccess CreateCountedAccess(Func<int> owned, Action<int> add) =>
        new(owned, (amount, source, token) => add(amount));

    /// <summary>An item that can be owned only once.</summary>
    static ItemAccess CreateUnlockAccess(Func<bool> isOwned, Action<TransactionSource, string?> unlock) =>
        new(() => isOwned() ? 1 : 0, (amount, source, token) => unlock(source, token), IsUnlock: true);

    /// <summary>
    /// For unlocks that record neither source nor token: both are dropped here and do not reach the
    /// unlock call. The compiler picks this overload when the second lambda has no parameters, as
    /// for ships, wings, twin powers and costumes; a lambda with (source, token) selects the one
    /// above. Ownership is translated into an amount, 0 while isOwned returns false and 1 once it
    /// returns true, so that callers can read it like a counted item. The amount of a change is not
    /// passed on either: 5 makes the same single call as 1.
    /// </summary>
    static ItemAccess CreateUnlockAccess(Func<bool> isOwned, Action unlock) =>
        new(() => isOwned() ? 1 : 0, (amount, source, token) => unlock(), IsUnlock: true);

    /// <summary>An item that can be owned only once. The value under the key is 1 if the player has it.</summary>
    static ItemAccess CreateUnlockAccess(string key) =>
        new(() => ProtectedData.Get(key), (amount, source, token) => ProtectedData.Set(key, 1), IsUnlock: true);

    /// <summary>
    /// Chests do not use CreateCountedAccess, because that would drop the source and the token. The
    /// source is passed twice on purpose: once translated for the chest counters, and once as it
    /// came. The translation merges some sources, for example BossReward and MiniBossReward both
    /// become ChestSource.Boss, and DailyGiftX2 becomes DailyGift, so only the untranslated value
    /// still tells them apart. Both functions capture the same kind, which keeps reading and adding
    /// on one type of chest. The amount is handed over with its sign, unlike gold and crystals,
    /// which are split into earning and spending.
    /// </summary>
    static ItemAccess CreateChestAccess(ChestType kind) =>
        new(
            () => ItemStock.GetChests(kind),
            (amount, source, token) => ItemStock.AddChests(kind, amount, source.ToChestSource(), token, source)
        );

    /// <summary>Returns items that do not belong to a numbered family; null for all others.</summary>
    static ItemAccess? FindUnnumberedItemAccess(RewardType id) =>
        id switch
        {
            RewardType.None => NoAccess,
            RewardType.Gold => new(
                static () => ProtectedData.Get(SaveKeys.Gold),
                static (amount, source, token) =>
                {
                    // The wallet has separate calls for earning and spending, and each takes its
                    // own enum, so the sign decides here. Spending expects a positive number,
                    // hence the negation: a change of 250 calls EarnGold(250), and one of -250
                    // calls SpendGold(250). Zero takes the spending branch with an amount of 0. A
                    // source without a counterpart of the same name is booked as GoldSource.Event
                    // when earned, unless ToGoldSource lists it as an exception, and as
                    // GoldUse.ItemInGame when spent. The token is not used for gold.
                    if (amount > 0)
                        Wallet.EarnGold(amount, source.ToGoldSource());
                    else
                        Wallet.SpendGold(-amount, source.ToGoldUse());
                }
            ),
            RewardType.Crystal => new(
                static () => ProtectedData.Get(SaveKeys.Crystals),
                static (amount, source, token) =>
                {
                    // Splits by sign as gold does, so -30 becomes SpendCrystals(30), but here the
                    // token and the untranslated source go along in both directions. That matters
                    // because the translation loses detail: SpinVip is earned as
                    // CrystalSource.Spin, and a source that has no crystal use of the same name is
                    // spent as CrystalUse.ExchangeItem. Earning also asks the wallet to save at
                    // once, through the named argument; the spending call has no such argument.
                    // Keep the named arguments when editing this call, since they show which
                    // parameter each literal belongs to.
                    if (amount > 0)
                        Wallet.EarnCrystals(
                            amount,
                            source.ToCrystalSource(),
                            description: "",
                            save: true,
                            token,
                            source
                        );
                    else
                        Wallet.SpendCrystals(-amount, source.ToCrystalUse(), token, source);
                }
            ),
            RewardType.PowerBooster => CreateCountedAccess(
                static () => BoosterStock.PowerBoosters,
                static amount => BoosterStock.PowerBoosters = BoosterStock.PowerBoosters.AddSaturated(amount)
            ),
            RewardType.SuperBooster => CreateCountedAccess(
                static () => BoosterStock.SuperBoosters,
                static amount => BoosterStock.SuperBoosters = BoosterStock.SuperBoosters.AddSaturated(amount)
            ),
            RewardType.Shield => CreateCountedAccess(
                static () => BoosterStock.Shields,
                static amount => BoosterStock.Shields = BoosterStock.Shields.AddSaturated(amount)
            ),
            RewardType.ExtraLife => CreateCountedAccess(
                static () => BoosterStock.ExtraLives,
                static amount => BoosterStock.ExtraLives = BoosterStock.ExtraLives.AddSaturated(amount)
            ),
            RewardType.BombBooster or RewardType.Bomb => CreateCountedAccess(
                static () => BoosterStock.Bombs,
                static amount => BoosterStock.Bombs = BoosterStock.Bombs.AddSaturated(amount)
            ),
            RewardType.SlowMotion => CreateCountedAccess(
                static () => BoosterStock.SlowMotions,
                static amount => BoosterStock.SlowMotions = BoosterStock.SlowMotions.AddSaturated(amount)
            ),
            RewardType.ThunderBomb => CreateUnlockAccess(SaveKeys.ThunderBombs),
            RewardType.IceShield => CreateUnlockAccess(SaveKeys.IceShields),
            RewardType.FireShield => CreateUnlockAccess(SaveKeys.FireShields),
            RewardType.ShipPiece => new(
                ItemStock.GetShipPieces,
                static (amount, source, token) =>
                    ItemStock.AddOrSpendShipPieces(amount, source.ToPieceSource(), token, source)
            ),
            RewardType.NormalChest => CreateChestAccess(ChestType.NormalChest),
            RewardType.EpicChest => CreateChestAccess(ChestType.EpicChest),
            RewardType.MythicalChest => CreateChestAccess(ChestType.MythicalChest),
            RewardType.DroneTicket => new(
                ItemStock.GetDroneTickets,
                static (amount, source, token) => ItemStock.AddDroneTickets(amount, isCampaign: false, token, source)
            ),
            RewardType.MatrixTicket => CreateCountedAccess(
                static () => ProtectedData.Get(SaveKeys.MatrixFreeTurns),
                static amount =>
                    ProtectedData.Set(
                        SaveKeys.MatrixFreeTurns,
                        ProtectedData.Get(SaveKeys.MatrixFreeTurns).AddSaturated(amount)
                    )
            ),
            RewardType.FreeSpin => CreateCountedAccess(
                static () => SaveData.GetInt(GachaPopup.SpinsInStockKey),
                static amount => SaveData.AddInt(GachaPopup.SpinsInStockKey, amount)
            ),
            RewardType.EventSpin => CreateCountedAccess(static () => WheelEvent.Tickets, WheelEvent.AddTickets),
            RewardType.EventCoin => new(
                EventCounters.GetCoins,
                static (amount, source, token) =>
                    EventCounters.AddCoins(amount, source.ToEventCoinSource(), source, token)
            ),
            RewardType.EventToken => CreateCountedAccess(EventCounters.GetTokens, EventCounters.AddTokens),
            RewardType.MatchCoin => CreateCountedAccess(MatchRecords.GetEventCoins, MatchRecords.AddEventCoins),
            RewardType.BossMedal => CreateCountedAccess(CampaignRecords.GetBossMedals, CampaignRecords.AddBossMedals),
            RewardType.GiftBox => new(
                EventCounters.GetGiftBoxes,
                static (amount, source, token) => EventCounters.AddGiftBoxes(amount, token, source)
            ),
            RewardType.ClanGold => CreateCountedAccess(static () => 0, ClanWallet.AddGold),
            RewardType.ClanPoint => CreateCountedAccess(static () => 0, ClanWallet.AddPoints),
            RewardType.BossRushCoin => CreateCountedAccess(BossRushState.GetCoins, BossRushState.AddCoins),
            RewardType.OverloadOrb => new(
                BossRushState.GetOrbs,
                static (amount, source, token) => BossRushState.AddOrbs(amount, token, source)
            ),
            RewardType.UniverseXCoin => new(
                static () => UniverseXWallet.Coins,
                static (amount, source, token) => UniverseXWallet.AddCoins(amount, source, token)
            ),
            RewardType.UniverseXSapphire => new(
                static () => UniverseXWallet.Sapphires,
                static (amount, source, token) => UniverseXWallet.AddSapphires(amount, source, token)
            ),
            RewardType.UniverseXEnergy => new(
                static () => UniverseXWallet.Energy,
                static (amount, source, token) => UniverseXWallet.AddEnergy(amount, source, token)
            ),
            RewardType.TechCore => CreateCountedAccess(TechProgress.GetAvailableCores, TechProgress.GiveCores),
            RewardType.Energy => new(
                PlayerEnergy.GetAmount,
                static (amount, source, token) => PlayerEnergy.Add(amount, source.ToEnergySource())
            ),
            RewardType.VipPoint => CreateCountedAccess(
                static () => ProtectedData.Get(SaveKeys.VipPoints),
                VipStatus.AddPoints
            ),
            RewardType.DailyQuestPoint or RewardType.WeeklyQuestPoint => NoAccess,
            RewardType.PilotRecharge => CreateCountedAccess(PilotManager.GetRechargeCount, PilotManager.AddRecharges),
            RewardType.GoldenChest => new(
                static () => GoldenShipStock.GetChestCount(),
                static (amount, source, token) => GoldenShipStock.AddChests(amount, source, token)
            ),
            RewardType.GoldenKey => new(
                GoldenShipStock.GetKeyCount,
                static (amount, source, token) => GoldenShipStock.AddKeys(amount, source, token)
            ),
            RewardType.GoldenKeyPiece => new(
                GoldenShipStock.GetKeyPieceCount,
                static (amount, source, token) => GoldenShipStock.AddKeyPieces(amount, source, token)
            ),
            _ => null,
        };

    /// <summary>Returns null for items without a number.</summary>
    static ItemAccess? FindNumberedItemAccess(RewardType id)
    {
        (string family, int number, int secondNumber) = RewardFamily.Of(id);
        // The lambdas capture the numbers, so each access belongs to one ship, wing, stone or
        // pilot. For ship skins the two numbers are joined without a separator: ship 3 with skin 2
        // gives "32". Reading puts SaveKeys.ShipSkinOwned in front of it, unlocking passes it
        // bare, and FindShipSkinKey builds the same text, so change all three together. A golden
        // ship is raised to at least level 1: level 0 becomes 1, while level 4 stays 4, so
        // receiving it again costs no progress. Its owned amount can therefore exceed 1 although
        // IsUnlock is set. Families without a case end up as NoAccess in CreateAccess.
        return family switch
        {
            RewardFamily.ExtraShip => CreateCountedAccess(
                () => PlayerHangar.GetExtraShipCount(number),
                amount => PlayerHangar.AddExtraShips(number, amount)
            ),
            RewardFamily.Ship => CreateUnlockAccess(() => Ships.IsOwned(number), () => Ships.Unlock(number)),
            RewardFamily.EvolveStone => new(
                () => StoneStock.GetCount(number),
                (amount, source, token) => StoneStock.Add(number, amount, token, source)
            ),
            RewardFamily.Wings => CreateUnlockAccess(
                () => PlayerHangar.IsWingOwned(number),
                () => PlayerHangar.UnlockWing(number)
            ),
            RewardFamily.ShipSkin => CreateUnlockAccess(
                () => ProtectedData.Get($"{SaveKeys.ShipSkinOwned}{number}{secondNumber}") > 0,
                (source, token) =>
                    Inventory.SetSkinUnlocked($"{number}{secondNumber}", 1, source.ToSkinUnlockType(), token)
            ),
            RewardFamily.DroneSkin => CreateUnlockAccess(
                () => PlayerHangar.IsDroneSkinOwned(number, secondNumber),
                (source, token) => PlayerHangar.UnlockDroneSkin(number, secondNumber, source.ToDroneUnlockType(), token)
            ),
            RewardFamily.TwinPower => CreateUnlockAccess(
                () => PlayerHangar.HasTwinPower(number),
                () => PlayerHangar.SetTwinPowerOwned(number, true)
            ),
            RewardFamily.Pilot => CreateUnlockAccess(
                () => PilotManager.IsOwned(number),
                (source, token) => PilotManager.SetOwned(number, true, source.ToPilotSource(), token)
            ),
            RewardFamily.FestiveCostume => CreateCostumeAccess(number, costume: 1),
            RewardFamily.SportCostume => CreateCostumeAccess(number, costume: 2),
            RewardFamily.WinterCostume => CreateCostumeAccess(number, costume: 3),
            // Its amount is its level.
            RewardFamily.GoldenShip => new(
                () => GoldenShipStock.GetShipLevel(number),
                (amount, source, token) =>
                    GoldenShipStock.SetShipLevel(number, Math.Max(1, GoldenShipStock.GetShipLevel(number))),
                IsUnlock: true
            ),
            _ => null,
        };
    }

    /// <summary>
    /// The costume number tells PlayerHangar which of a ship's costumes is meant: 1 festive, 2
    /// sport, 3 winter, as passed by FindNumberedItemAccess. Both lambdas use the same pair, so
    /// ship 4 in its sport costume is read and unlocked as (4, 2). Swapping two of the numbers
    /// there would make one costume's reward check and unlock the other. The flag passed is always
    /// true, so this path only gives costumes. A new costume needs its own number and a case there,
    /// and another in FindNumberedIcon if it is to look different.
    /// </summary>
    static ItemAccess CreateCostumeAccess(int ship, int costume) =>
        CreateUnlockAccess(
            () => PlayerHangar.IsCostumeOwned(ship, costume),
            () => PlayerHangar.SetCostumeOwned(ship, costume, true)
        );

    /// <summary>
    /// Finds out what kind of item the id stands for. Each of these methods returns null for other kinds.
    /// </summary>
    static ItemAccess CreateAccess(RewardType id) =>
        FindUnnumberedItemAccess(id)
        ?? FindCardAccess(id)
        ?? FindTalentAccess(id)
        ?? FindExpertItemAccess(id)
        ?? FindGoldenPartAccess(id)
        ?? FindNumberedItemAccess(id)
        ?? NoAccess;

    /// <summary>Returns the key under which a ship skin is stored; null for other items.</summary>
    public static string? FindShipSkinKey(RewardType id) =>
        RewardFamily.Of(id) is { Name: RewardFamily.ShipSkin } skin ? $"{skin.Number}{skin.SecondNumber}" : null;
}
