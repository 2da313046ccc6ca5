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

    static ItemAccess CreateCountedAccess(Func<int> owned, Action<int> add) =>
        new(owned, (amount, _, _) => add(amount));

    static ItemAccess CreateProtectedCounterAccess(string key) =>
        CreateCountedAccess(
            () => ProtectedData.Get(key),
            amount => ProtectedData.Set(key, ProtectedData.Get(key).AddSaturated(amount))
        );

    static ItemAccess CreateSavedCounterAccess(string key) =>
        CreateCountedAccess(() => SaveData.GetInt(key), amount => SaveData.AddInt(key, amount));

    /// <summary>An item that can be owned only once.</summary>
    static ItemAccess CreateUnlockAccess(Func<int> owned, Action<TransactionSource, string?> unlock) =>
        new(owned, (_, source, token) => unlock(source, token), IsUnlock: true);

    static ItemAccess CreateUnlockAccess(Func<bool> isOwned, Action<TransactionSource, string?> unlock) =>
        CreateUnlockAccess(() => isOwned() ? 1 : 0, unlock);

    static ItemAccess CreateFlagAccess(string key) =>
        CreateUnlockAccess(() => ProtectedData.Get(key), (_, _) => ProtectedData.Set(key, 1));

    static ItemAccess CreateBoosterAccess(Func<int> owned, Action<int> setOwned) =>
        CreateCountedAccess(owned, amount => setOwned(owned().AddSaturated(amount)));

    static readonly ItemAccess PowerBoosterAccess = CreateBoosterAccess(
        static () => BoosterStock.PowerBoosters,
        static count => BoosterStock.PowerBoosters = count
    );
    static readonly ItemAccess SuperBoosterAccess = CreateBoosterAccess(
        static () => BoosterStock.SuperBoosters,
        static count => BoosterStock.SuperBoosters = count
    );
    static readonly ItemAccess ShieldAccess = CreateBoosterAccess(
        static () => BoosterStock.Shields,
        static count => BoosterStock.Shields = count
    );
    static readonly ItemAccess ExtraLifeAccess = CreateBoosterAccess(
        static () => BoosterStock.ExtraLives,
        static count => BoosterStock.ExtraLives = count
    );
    static readonly ItemAccess BombAccess = CreateBoosterAccess(
        static () => BoosterStock.Bombs,
        static count => BoosterStock.Bombs = count
    );
    static readonly ItemAccess SlowMotionAccess = CreateBoosterAccess(
        static () => BoosterStock.SlowMotions,
        static count => BoosterStock.SlowMotions = count
    );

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
                static (amount, source, _) =>
                {
                    if (amount > 0)
                        Wallet.AddOrSpendGold(amount, source.ToGoldSource());
                    else
                        Wallet.AddOrSpendGold(amount, source.ToGoldUse());
                }
            ),
            RewardType.Crystal => new(
                static () => ProtectedData.Get(SaveKeys.Crystals),
                static (amount, source, token) =>
                {
                    if (amount > 0)
                        Wallet.AddOrSpendCrystals(
                            amount,
                            source.ToCrystalSource(),
                            description: "",
                            save: true,
                            token,
                            source
                        );
                    else
                        Wallet.AddOrSpendCrystals(amount, source.ToCrystalUse(), token, source);
                }
            ),
            RewardType.PowerBooster => PowerBoosterAccess,
            RewardType.SuperBooster => SuperBoosterAccess,
            RewardType.Shield => ShieldAccess,
            RewardType.ExtraLife => ExtraLifeAccess,
            RewardType.BombBooster or RewardType.Bomb => BombAccess,
            RewardType.SlowMotion => SlowMotionAccess,
            RewardType.ThunderBomb => CreateFlagAccess(SaveKeys.ThunderBombs),
            RewardType.IceShield => CreateFlagAccess(SaveKeys.IceShields),
            RewardType.FireShield => CreateFlagAccess(SaveKeys.FireShields),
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
            RewardType.MatrixTicket => CreateProtectedCounterAccess(SaveKeys.MatrixFreeTurns),
            RewardType.FreeSpin => CreateSavedCounterAccess(GachaPopup.OwnSpinsKey),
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
            RewardType.TechCore => CreateCountedAccess(TechProgress.GetAvailableCores, TechProgress.GiveCores),
            RewardType.Energy => new(
                PlayerEnergy.GetAmount,
                static (amount, source, _) => PlayerEnergy.Add(amount, source.ToEnergySource())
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

    static ItemAccess CreateShipAccess(int ship) =>
        CreateUnlockAccess(() => ProtectedData.Get(ShipUpgradeCard.GetOwnedKey(ship)), (_, _) => Ships.Unlock(ship));

    /// <summary>Returns null for items without a number.</summary>
    static ItemAccess? FindNumberedItemAccess(RewardType id)
    {
        (string family, int number, int secondNumber) = RewardFamily.Of(id);
        return family switch
        {
            "ExtraShip" => CreateCountedAccess(
                () => PlayerHangar.GetExtraShipCount(number),
                amount => PlayerHangar.AddExtraShips(number, amount)
            ),
            "Ship" => CreateShipAccess(number),
            RewardFamily.EvolveStone => new(
                () => StoneStock.GetCount(number),
                (amount, source, token) => StoneStock.Add(number, amount, token, source)
            ),
            RewardFamily.Wings => CreateUnlockAccess(
                () => PlayerHangar.IsWingOwned(number),
                (_, _) => PlayerHangar.UnlockWing(number)
            ),
            RewardFamily.ShipSkin => CreateUnlockAccess(
                () => ProtectedData.Get($"{SaveKeys.ShipSkinOwned}{number}{secondNumber}"),
                (source, token) =>
                    Inventory.SetSkinUnlocked($"{number}{secondNumber}", 1, source.ToSkinUnlockType(), token)
            ),
            RewardFamily.DroneSkin => CreateUnlockAccess(
                () => PlayerHangar.IsDroneSkinOwned(number, secondNumber),
                (source, token) =>
                    PlayerHangar.SetDroneSkinOwned(number, secondNumber, 1, source.ToDroneUnlockType(), token)
            ),
            RewardFamily.TwinPower => CreateUnlockAccess(
                () => PlayerHangar.HasTwinPower(number),
                (_, _) => PlayerHangar.SetTwinPowerOwned(number, true)
            ),
            RewardFamily.Pilot => CreateUnlockAccess(
                () => PilotManager.GetOwnedState(number),
                (source, token) => PilotManager.SetOwnedState(number, 1, source.ToPilotSource(), token)
            ),
            "ShipFestiveCostume" => CreateCostumeAccess(number, costume: 1),
            "ShipSportCostume" => CreateCostumeAccess(number, costume: 2),
            "ShipWinterCostume" => CreateCostumeAccess(number, costume: 3),
            "GoldenShip" => CreateUnlockAccess(
                () => GoldenShipStock.GetShipLevel(number),
                (_, _) => GoldenShipStock.SetShipLevel(number, Math.Max(1, GoldenShipStock.GetShipLevel(number)))
            ),
            _ => null,
        };
    }

    static ItemAccess CreateCostumeAccess(int ship, int costume) =>
        CreateUnlockAccess(
            () => PlayerHangar.IsCostumeOwned(ship, costume),
            (_, _) => PlayerHangar.SetCostumeOwned(ship, costume, true)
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
