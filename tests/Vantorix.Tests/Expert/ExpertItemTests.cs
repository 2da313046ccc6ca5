/*
 * Checks expert items in battle and in the inventory. The battle tests equip one item through
 * StartBattleWith, then trigger events and compare the totals of the player's stats or the state
 * of the rewind. The inventory tests need no battle: they add pieces, equip items or write
 * records, and read the result back through Inventory and ExpertSlots. Some of them drop the
 * cached items first so that the answer comes from the saved data.
 */
namespace Vantorix.Tests;

public class ExpertItemTests : GameTest
{
    /// <summary>
    /// Pairs each item with the four rarities, 0 to 3.
    /// </summary>
    public static IEnumerable<object[]> KindsAndRarities =>
        from kind in ExpertItemRewards.All
        from rarity in Enumerable.Range(0, 4)
        select new object[] { kind, rarity };

    static BattleManager StartBattleWith(ExpertItemId kind, int rarity)
    {
        TestBattle.EquipExpertItem(kind, rarity);
        return TestBattle.Begin(12);
    }

    /// <summary>
    /// Collects the public fields by reflection, so a new stat field is covered without a change
    /// here. Fields of other types are left out.
    /// </summary>
    static PlayerStat[] Modifiers(BattleManager battle) =>
        [.. typeof(PlayerStats).GetFields().Select(field => field.GetValue(battle.Stats)).OfType<PlayerStat>()];

    static float[] Totals(BattleManager battle) => [.. Modifiers(battle).Select(static modifier => modifier.Total)];

    /// <summary>
    /// Triggers everything that can happen in a battle: waves, ship changes, the super mode, deaths and revives.
    /// </summary>
    [Theory, MemberData(nameof(KindsAndRarities))]
    public void Effects_of_an_item_do_not_stack_and_end_when_the_player_changes_the_ship(ExpertItemId kind, int rarity)
    {
        BattleManager battle = StartBattleWith(kind, rarity);
        Run(0.5f);
        ExpertItemHudSlot slot = battle.Hud!.ExpertItemSlots[0]!;
        Assert.Equal(kind, slot.Runner.Item.ItemId);
        // The effects that are permanent while the item is equipped are already included, so this
        // is the state to which the stats must return.
        float[] equipped = Totals(battle);
        // If no stat were found, the comparisons below would hold without checking anything.
        Assert.NotEmpty(equipped);
        // Reports each condition once, and forces only the one that depends on chance.
        foreach (ExpertItemConditionId trigger in Enum.GetValues<ExpertItemConditionId>())
            BattleExpertItems.Report(
                trigger,
                forced: trigger == ExpertItemConditionId.Chance,
                Battlefield.Enemies.FirstOrDefault()
            );
        Run(1);
        TestBattle.LoseShip();
        Run(1);
        // An item can avert the loss, for example by rewinding time. The dialog is accepted only
        // if the ship is really lost.
        if (BattleManager.State == BattleState.ShipLost)
            BattleScreen.Instance!.ReviveDialog.AcceptFree();
        Run(1);
        // A higher total would mean that a trigger or the revival had applied a bonus twice, or
        // that a temporary one had not ended.
        Assert.Equal(equipped, Totals(battle));
        // The item is equipped on another ship, so after the change its slot must be hidden and
        // its bonuses gone.
        PlayerShip.Instance.ChangeShip(3);
        Run(0.5f);
        Assert.False(slot.GameObject.IsActiveSelf);
        Assert.All(Totals(battle), static total => Assert.Equal(0, total));
        Assert.False(PlayerShip.Instance.Chronosphere.IsReady);
    }

    /// <summary>One of these items does not react to hits, and the other has a cooldown after the first one.</summary>
    [Theory]
    [InlineData(ExpertItemId.Amplifier)]
    [InlineData(ExpertItemId.ZorvaneCore)]
    public void Hits_without_any_effect_allocate_no_memory(ExpertItemId kind)
    {
        StartBattleWith(kind, 3);
        Run(0.5f);
        // The first report may allocate and may start a cooldown, so it is made before the
        // measurement.
        BattleExpertItems.Report(ExpertItemConditionId.OnHitEnemy, false, null);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 1000; i++)
            BattleExpertItems.Report(ExpertItemConditionId.OnHitEnemy, false, null);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    [Fact]
    public void Time_rewind_works_once_per_battle_even_after_a_change_of_ship()
    {
        BattleManager battle = StartBattleWith(ExpertItemId.Chronoshpere, 3);
        Run(0.5f);
        // Leaving the ship and coming back must neither lose the unused rewind nor, as the end of
        // the test shows, grant a second one.
        PlayerShip.Instance.ChangeShip(3);
        PlayerShip.Instance.ChangeShip(1);
        Run(0.5f);
        Assert.True(PlayerShip.Instance.Chronosphere.IsReady);
        PlayerShip.Instance.Protection.Clear();
        PlayerShip.Instance.Die(false);
        Assert.True(PlayerShip.Instance.Chronosphere.IsRewinding);
        Run(3);
        // Restarting the items sets up their effects again, which must not make the used rewind
        // ready.
        battle.ExpertItems.RestartSoon();
        Run(0.5f);
        Assert.False(PlayerShip.Instance.Chronosphere.IsReady);
    }

    /// <summary>The ship cannot be steered until the rewind is over.</summary>
    [Fact]
    public void Pausing_the_game_during_a_time_rewind_does_not_prolong_the_rewind()
    {
        StartBattleWith(ExpertItemId.Chronoshpere, 3);
        PlayerShip.Instance.Protection.Clear();
        PlayerShip.Instance.Die(false);
        Run(0.4f);
        Assert.True(MovementRecorder.IsRewindActive);
        PausePopup.PauseBattle();
        // The pause is much longer than the rewind. If the rewind's end moved with it, three
        // seconds after resuming would not be enough.
        Run(10);
        PausePopup.Instance.ClickResume();
        Run(3);
        Assert.False(MovementRecorder.IsRewindActive);
    }

    /// <summary>
    /// A rarity of -1 means that the item is not owned: one piece is too few to create it.
    /// </summary>
    [Theory]
    [InlineData(1, -1)]
    [InlineData(5, 1)]
    [InlineData(40, 3)]
    public void Collected_pieces_create_an_item_and_raise_its_rarity(int pieces, int rarity)
    {
        Rewards.Grant(RewardType.ExpertHeadhunter, pieces, TransactionSource.None, null);
        Assert.Equal(rarity, Inventory.GetOwnedRarity(ExpertItemId.Headhunter));
        // Makes the next call read the saved data, which shows that the rarity was stored and not
        // only held in memory.
        Inventory.DropCachedItems();
        Assert.Equal(rarity, Inventory.GetOwnedRarity(ExpertItemId.Headhunter));
    }

    [Fact]
    public void Equipped_item_keeps_its_slot_when_additional_pieces_do_not_change_it()
    {
        MatrixItem amplifier = MatrixItem.FromExpertItem(ExpertItemId.Amplifier);
        amplifier.AddPieces(15, ItemSource.Matrix, null);
        Inventory.Equip(Inventory.FindItem(ExpertItemId.Amplifier)!, 3, 2);
        // The sixteenth piece does not raise the rarity, so the item must stay in slot 2 of ship
        // 3.
        amplifier.AddPieces(1, ItemSource.Matrix, null);
        Assert.True(Inventory.FindItem(ExpertItemId.Amplifier)!.IsEquippedIn(3, 2));
    }

    /// <summary>The ship has energy for a rare item, but not for an epic one.</summary>
    [Fact]
    public void Item_that_gains_rarity_stays_equipped_only_if_the_ship_has_enough_energy()
    {
        MatrixItem amplifier = MatrixItem.FromExpertItem(ExpertItemId.Amplifier);
        // Two pieces create the item, three more make five and rarity 1, and another four make
        // nine and rarity 2. At that point ship 0 means that it is no longer equipped.
        amplifier.AddPieces(2, ItemSource.Matrix, null);
        Inventory.Equip(Inventory.FindItem(ExpertItemId.Amplifier)!, 3, 1);
        amplifier.AddPieces(3, ItemSource.Matrix, null);
        // Looks the item up at each call, so the checks see its current record and not one from
        // before the pieces were added.
        OwnedExpertItem Owned() => Inventory.FindItem(ExpertItemId.Amplifier)!;
        Assert.Equal((1, 3), (Owned().Rarity, Owned().EquippedShip));
        amplifier.AddPieces(4, ItemSource.Matrix, null);
        Assert.Equal((2, 0), (Owned().Rarity, Owned().EquippedShip));
    }

    [Fact]
    public void Damaged_item_record_does_not_affect_the_others()
    {
        // The second record has text as its id and lacks the other fields. Only that one is
        // skipped, and the rest keep their order.
        SaveData.SetString(
            SaveKeys.ExpertItems,
            """[{"id":1,"name":"a","type":2,"shipUsing":0,"slotUsing":0},{"id":"x"},{"id":3,"name":"b","type":0,"shipUsing":4,"slotUsing":1}]"""
        );
        Inventory.DropCachedItems();
        Assert.Equal([1, 3], Inventory.Items.Select(static item => item.Id));
    }

    /// <summary>A ship of rank 3 has 15 energy. The moved item needs 9 and replaces a small one.</summary>
    [Fact]
    public void Energy_of_an_item_that_changes_its_slot_is_counted_only_once()
    {
        ProtectedData.Set(SaveKeys.ShipExpertRank + 1, 3);
        OwnedExpertItem moved = new()
        {
            Id = (int)ExpertItemId.Amplifier,
            Rarity = 2,
            EquippedShip = 1,
            EquippedSlot = 1,
        };
        OwnedExpertItem small = new()
        {
            Id = (int)ExpertItemId.Charger,
            Rarity = 0,
            EquippedShip = 1,
            EquippedSlot = 2,
        };
        OwnedExpertItem large = new() { Id = (int)ExpertItemId.Deflector, Rarity = 2 };
        Inventory.ReplaceItems([moved, small, large]);
        // Moving to slot 2 frees the 9 energy in slot 1 and removes the small item, so 9 of 15 are
        // used. Counted twice, the item would need 18 and be refused.
        Assert.True(ExpertSlots.HasEnergyFor(moved, 1, 2));
        // Here the moved item stays in slot 1, and the two together exceed 15. In slot 1 the large
        // item replaces it and only has to fit beside the small one.
        Assert.False(ExpertSlots.HasEnergyFor(large, 1, 2));
        Assert.True(ExpertSlots.HasEnergyFor(large, 1, 1));
    }
}
