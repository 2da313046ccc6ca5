namespace Vantorix.Game;

// For each item, how its owned amount is read and changed. Single items come first, and then those that exist for each
// ship, wing or pilot.
public static partial class Rewards
{
    /// <summary>Adds an amount to what the player owns. A negative amount takes it away.</summary>
    delegate void Change(int amount, TransactionSource source, string? bindingToken);

    /// <summary>How to read and how to change the owned amount of an item.</summary>
    /// <param name="IsUnlock">Whether the item can be owned only once.</param>
    sealed record ItemAccess(Func<int> Owned, Change Change, bool IsUnlock = false);

    /// <summary>For ids that stand for nothing that can be owned.</summary>
    static readonly ItemAccess NoAccess = new(static () => 0, static (_, _, _) => { });

    static ItemAccess CountedAccess(Func<int> owned, Action<int> add) => new(owned, (amount, _, _) => add(amount));

    static ItemAccess ProtectedCounterAccess(string key) =>
        CountedAccess(
            () => ProtectedData.Get(key),
            amount => ProtectedData.Set(key, ProtectedData.Get(key).AddSaturated(amount))
        );

    static ItemAccess SavedCounterAccess(string key) =>
        CountedAccess(() => SaveData.GetInt(key), amount => SaveData.AddInt(key, amount));

    /// <summary>An item that can be owned only once.</summary>
    static ItemAccess UnlockAccess(Func<int> owned, Action<TransactionSource, string?> unlock) =>
        new(owned, (_, source, token) => unlock(source, token), IsUnlock: true);

    static ItemAccess UnlockAccess(Func<bool> isOwned, Action<TransactionSource, string?> unlock) =>
        UnlockAccess(() => isOwned() ? 1 : 0, unlock);

    static ItemAccess FlagAccess(string key) =>
        UnlockAccess(() => ProtectedData.Get(key), (_, _) => ProtectedData.Set(key, 1));

    static ItemAccess BoosterAccess(Func<int> owned, Action<int> setOwned) =>
        CountedAccess(owned, amount => setOwned(owned().AddSaturated(amount)));

    static readonly ItemAccess PowerBoosterAccess = BoosterAccess(
        static () => BoosterStock.PowerBoosters,
        static count => BoosterStock.PowerBoosters = count
    );
    static readonly ItemAccess SuperBoosterAccess = BoosterAccess(
        static () => BoosterStock.SuperBoosters,
        static count => BoosterStock.SuperBoosters = count
    );
    static readonly ItemAccess ShieldAccess = BoosterAccess(
        static () => BoosterStock.Shields,
        static count => BoosterStock.Shields = count
    );
    static readonly ItemAccess ExtraLifeAccess = BoosterAccess(
        static () => BoosterStock.ExtraLives,
        static count => BoosterStock.ExtraLives = count
    );
    static readonly ItemAccess BombAccess = BoosterAccess(
        static () => BoosterStock.Bombs,
        static count => BoosterStock.Bombs = count
    );
    static readonly ItemAccess SlowMotionAccess = BoosterAccess(
        static () => BoosterStock.SlowMotions,
        static count => BoosterStock.SlowMotions = count
    );

    static ItemAccess ChestAccess(ChestType kind, Action<int, ChestSource, string?, TransactionSource> add) =>
        new(() => ItemStock.GetChests(kind), (amount, source, token) => add(amount, source.ForChests(), token, source));

    /// <summary>Returns items that do not belong to a numbered family; null for all others.</summary>
    static ItemAccess? UnnumberedItemAccess(RewardType id) =>
        id switch
        {
            RewardType.None => NoAccess,
            RewardType.Gold => new(
                static () => ProtectedData.Get(SaveKeys.Gold),
                static (amount, source, _) =>
                {
                    if (amount > 0)
                        Wallet.AddOrSpendGold(amount, source.ForGold());
                    else
                        Wallet.AddOrSpendGold(amount, source.ForSpentGold());
                }
            ),
            RewardType.Crystal => new(
                static () => ProtectedData.Get(SaveKeys.Crystals),
                static (amount, source, token) =>
                {
                    if (amount > 0)
                        Wallet.AddOrSpendCrystals(
                            amount,
                            source.ForCrystals(),
                            description: "",
                            save: true,
                            token,
                            source
                        );
                    else
                        Wallet.AddOrSpendCrystals(amount, source.ForSpentCrystals(), token, source);
                }
            ),
            RewardType.PowerBooster => PowerBoosterAccess,
            RewardType.SuperBooster => SuperBoosterAccess,
            RewardType.Shield => ShieldAccess,
            RewardType.ExtraLife => ExtraLifeAccess,
            RewardType.BombBooster or RewardType.Bomb => BombAccess,
            RewardType.SlowMotion => SlowMotionAccess,
            RewardType.ThunderBomb => FlagAccess(SaveKeys.ThunderBombs),
            RewardType.IceShield => FlagAccess(SaveKeys.IceShields),
            RewardType.FireShield => FlagAccess(SaveKeys.FireShields),
            RewardType.ShipPiece => new(
                ItemStock.GetShipPieces,
                static (amount, source, token) =>
                    ItemStock.AddOrSpendShipPieces(amount, source.ForPieces(), token, source)
            ),
            RewardType.NormalChest => ChestAccess(ChestType.NormalChest, ItemStock.AddNormalChests),
            RewardType.EpicChest => ChestAccess(ChestType.EpicChest, ItemStock.AddEpicChests),
            RewardType.MythicalChest => ChestAccess(ChestType.MythicalChest, ItemStock.AddMythicalChests),
            RewardType.DroneTicket => new(
                ItemStock.GetDroneTickets,
                static (amount, source, token) => ItemStock.AddDroneTickets(amount, isCampaign: false, token, source)
            ),
            RewardType.MatrixTicket => ProtectedCounterAccess(SaveKeys.MatrixFreeTurns),
            RewardType.FreeSpin => SavedCounterAccess(GachaPopup.OwnSpinsKey),
            RewardType.EventSpin => CountedAccess(static () => WheelEvent.Tickets, WheelEvent.AddTickets),
            RewardType.EventCoin => new(
                EventCounters.GetCoins,
                static (amount, source, token) => EventCounters.AddCoins(amount, source.ForEventCoins(), source, token)
            ),
            RewardType.EventToken => CountedAccess(EventCounters.GetTokens, EventCounters.AddTokens),
            RewardType.MatchCoin => CountedAccess(MatchRecords.GetEventCoins, MatchRecords.AddEventCoins),
            RewardType.BossMedal => CountedAccess(CampaignRecords.GetBossMedals, CampaignRecords.AddBossMedals),
            RewardType.GiftBox => new(
                EventCounters.GetGiftBoxes,
                static (amount, source, token) => EventCounters.AddGiftBoxes(amount, token, source)
            ),
            RewardType.ClanGold => CountedAccess(static () => 0, ClanWallet.AddGold),
            RewardType.ClanPoint => CountedAccess(static () => 0, ClanWallet.AddPoints),
            RewardType.BossRushCoin => new(
                BossRushState.GetCoins,
                static (amount, source, token) => BossRushState.AddCoins(amount, token, source)
            ),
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
            RewardType.TechCore => CountedAccess(TechProgress.AvailableCores, TechProgress.GiveCores),
            RewardType.Energy => new(
                PlayerEnergy.GetAmount,
                static (amount, source, _) => PlayerEnergy.Add(amount, source.ForEnergy())
            ),
            RewardType.VipPoint => CountedAccess(
                static () => ProtectedData.Get(SaveKeys.VipPoints),
                VipStatus.AddPoints
            ),
            RewardType.DailyQuestPoint or RewardType.WeeklyQuestPoint => NoAccess,
            RewardType.PilotRecharge => CountedAccess(PilotManager.RechargeCount, PilotManager.AddRecharges),
            RewardType.GoldenChest => new(
                static () => GoldenShipStock.ChestCount(),
                static (amount, source, token) => GoldenShipStock.AddChests(amount, source, token)
            ),
            RewardType.GoldenKey => new(
                GoldenShipStock.KeyCount,
                static (amount, source, token) => GoldenShipStock.AddKeys(amount, source, token)
            ),
            RewardType.GoldenKeyPiece => new(
                GoldenShipStock.KeyPieceCount,
                static (amount, source, token) => GoldenShipStock.AddKeyPieces(amount, source, token)
            ),
            _ => null,
        };

    static ItemAccess ShipAccess(int ship) =>
        UnlockAccess(() => ProtectedData.Get(ShipUpgradeCard.OwnedKey(ship)), (_, _) => Ships.Unlock(ship));

    /// <summary>Returns null for items without a number.</summary>
    static ItemAccess? NumberedItemAccess(RewardType id)
    {
        (string family, int number, int secondNumber) = RewardFamily.Of(id);
        return family switch
        {
            "ExtraShip" => CountedAccess(
                () => PlayerHangar.GetExtraShips(number),
                amount => PlayerHangar.AddExtraShips(number, amount)
            ),
            "Ship" => ShipAccess(number),
            RewardFamily.EvolveStone => new(
                () => StoneStock.GetCount(number),
                (amount, source, token) => StoneStock.Add(number, amount, token, source)
            ),
            RewardFamily.Wings => UnlockAccess(
                () => PlayerHangar.IsWingOwned(number),
                (_, _) => PlayerHangar.UnlockWing(number)
            ),
            RewardFamily.ShipSkin => UnlockAccess(
                () => ProtectedData.Get($"{SaveKeys.ShipSkinOwned}{number}{secondNumber}"),
                (source, token) => Inventory.SetSkinUnlocked($"{number}{secondNumber}", 1, source.ForSkins(), token)
            ),
            RewardFamily.DroneSkin => UnlockAccess(
                () => PlayerHangar.IsDroneSkinOwned(number, secondNumber),
                (source, token) => PlayerHangar.SetDroneSkinOwned(number, secondNumber, 1, source.ForDrones(), token)
            ),
            RewardFamily.TwinPower => UnlockAccess(
                () => PlayerHangar.HasTwinPower(number),
                (_, _) => PlayerHangar.SetTwinPowerOwned(number, true)
            ),
            RewardFamily.Pilot => UnlockAccess(
                () => PilotManager.GetOwnedState(number),
                (source, token) => PilotManager.SetOwnedState(number, 1, source.ForPilots(), token)
            ),
            "ShipFestiveCostume" => CostumeAccess(number, costume: 1),
            "ShipSportCostume" => CostumeAccess(number, costume: 2),
            "ShipWinterCostume" => CostumeAccess(number, costume: 3),
            "GoldenShip" => UnlockAccess(
                () => GoldenShipStock.ShipLevel(number - 1),
                (_, _) => GoldenShipStock.SetShipLevel(number - 1, Math.Max(1, GoldenShipStock.ShipLevel(number - 1)))
            ),
            _ => null,
        };
    }

    static ItemAccess CostumeAccess(int ship, int costume) =>
        UnlockAccess(
            () => PlayerHangar.IsCostumeOwned(ship, costume),
            (_, _) => PlayerHangar.SetCostumeOwned(ship, costume, true)
        );

    /// <summary>Finds out what kind of item the id stands for. Each of these methods returns null for other kinds.</summary>
    static ItemAccess CreateAccess(RewardType id) =>
        UnnumberedItemAccess(id)
        ?? CardAccess(id)
        ?? TalentAccess(id)
        ?? ExpertItemAccess(id)
        ?? GoldenPartAccess(id)
        ?? NumberedItemAccess(id)
        ?? NoAccess;

    /// <summary>Returns the key under which a ship skin is stored; null for other items.</summary>
    public static string? ShipSkinKeyOf(RewardType id) =>
        RewardFamily.Of(id) is { Name: RewardFamily.ShipSkin } skin ? $"{skin.Number}{skin.SecondNumber}" : null;
}
