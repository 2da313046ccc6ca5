namespace Vantorix.Tests;

public class ExpertItemTests
{
    public static TheoryData<ExpertItemId> Kinds => [.. ItemManager.ReadyExpertItems];

    static GameManager StartBattleWith(ExpertItemId kind, int rarity, int level = 12) =>
        TestBattle.Begin(
            level,
            before: () =>
                Inventory.AddItem(
                    new ItemExpert
                    {
                        id = (int)kind,
                        type = rarity,
                        shipUsing = 1,
                        slotUsing = 1,
                    },
                    ItemSource.NONE,
                    hack: true
                )
        );

    static PlayerStatModifier[] Modifiers(GameManager battle) =>
        [
            .. typeof(GameManager)
                .GetFields()
                .Where(static field => field.FieldType == typeof(PlayerStatModifier))
                .Select(field => (PlayerStatModifier)field.GetValue(battle)!),
        ];

    static float[] Totals(GameManager battle) => [.. Modifiers(battle).Select(static modifier => modifier.total)];

    /// <summary>
    /// Triggers everything that can happen in a battle: waves, ship changes, the super mode, deaths and revives.
    /// </summary>
    [Theory]
    [MemberData(nameof(Kinds))]
    public void Effects_of_an_item_do_not_stack_and_end_when_the_player_changes_the_ship(ExpertItemId kind)
    {
        for (int rarity = 0; rarity <= 3; rarity++)
        {
            GameManager battle = StartBattleWith(kind, rarity);
            TestShip.Run(0.5f);
            ExpertItemHUDSlot slot = battle.hud!.expertItems[0]!;
            Assert.Equal(kind, slot.eItem.itemId);
            float[] equipped = Totals(battle);
            foreach (ExpertItem_ConditionId trigger in Enum.GetValues<ExpertItem_ConditionId>())
                GameManager.ExpertItem_OnConditionTriggered(
                    trigger,
                    forced: trigger == ExpertItem_ConditionId.Chance,
                    GameManager.aliveEnemies.FirstOrDefault()
                );
            TestShip.Run(1);
            Player.Instance.ClearInvulStatus();
            Player.Instance.Die(true);
            TestShip.Run(3);
            if (GameManager.state == GameManager.State.GameOver)
                UIGameplay.instance!.ClickReviveFree();
            TestShip.Run(1);
            Assert.Equal(equipped, Totals(battle));
            Player.Instance.ChangePlayer(ShipIndex.Ship3);
            TestShip.Run(0.5f);
            Assert.False(slot.GameObject.ActiveSelf);
            Assert.All(Totals(battle), static total => Assert.Equal(0, total));
            Assert.False(Player.Instance.isChronoProtected);
        }
    }

    /// <summary>One of these items does not react to hits, and the other has a cooldown after the first one.</summary>
    [Theory]
    [InlineData(ExpertItemId.Amplifier)]
    [InlineData(ExpertItemId.ZorvaneCore)]
    public void Hits_without_any_effect_allocate_no_memory(ExpertItemId kind)
    {
        StartBattleWith(kind, 3);
        TestShip.Run(0.5f);
        GameManager.ExpertItem_OnConditionTriggered(ExpertItem_ConditionId.OnHitEnemy, false, null);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 1000; i++)
            GameManager.ExpertItem_OnConditionTriggered(ExpertItem_ConditionId.OnHitEnemy, false, null);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    [Fact]
    public void Time_rewind_works_once_per_battle_even_after_a_change_of_ship()
    {
        GameManager battle = StartBattleWith(ExpertItemId.Chronoshpere, 3);
        Inventory.AddItem(
            new ItemExpert
            {
                id = (int)ExpertItemId.Chronoshpere,
                type = 3,
                shipUsing = 1,
                slotUsing = 1,
            },
            ItemSource.NONE,
            hack: true
        );
        TestShip.Run(0.5f);
        Player.Instance.ChangePlayer(ShipIndex.Ship3);
        Player.Instance.ChangePlayer(ShipIndex.Ship1);
        TestShip.Run(0.5f);
        Assert.True(Player.Instance.isChronoProtected);
        Player.Instance.ClearInvulStatus();
        Player.Instance.Die(false);
        Assert.True(Player.Instance.isReleasingChrono);
        TestShip.Run(3);
        battle.ApplyExpertItems();
        TestShip.Run(0.5f);
        Assert.False(Player.Instance.isChronoProtected);
    }

    /// <summary>The ship cannot be steered until the rewind is over.</summary>
    [Fact]
    public void Pausing_the_game_during_a_time_rewind_does_not_prolong_the_rewind()
    {
        StartBattleWith(ExpertItemId.Chronoshpere, 3);
        Player.Instance.ClearInvulStatus();
        Player.Instance.Die(false);
        TestShip.Run(0.4f);
        Assert.True(MGTimeBody.isPlayingRewind);
        UIPause.PauseActive();
        TestShip.Run(10);
        UIPause.Instance.ClickResume();
        TestShip.Run(3);
        Assert.False(MGTimeBody.isPlayingRewind);
    }

    [Theory]
    [InlineData(1, -1)]
    [InlineData(2, 0)]
    [InlineData(5, 1)]
    [InlineData(9, 2)]
    [InlineData(15, 3)]
    [InlineData(40, 3)]
    public void Collected_pieces_create_an_item_and_raise_its_rarity(int pieces, int rarity)
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        Rewards.Grant(TypeRewardAll.EXPERT_HEAD_HUNTER, pieces, TransactionSource.None, null);
        Assert.Equal(rarity, Inventory.GetTypeItemOwned((int)ExpertItemId.Headhunter));
        Inventory.LoadDataInventory();
        Assert.Equal(rarity, Inventory.GetTypeItemOwned((int)ExpertItemId.Headhunter));
    }

    [Fact]
    public void Equipped_item_keeps_its_slot_when_additional_pieces_do_not_change_it()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        MatrixItem amplifier = MatrixItem.OfExpert(ExpertItemId.Amplifier);
        amplifier.AddPieces(15, ItemSource.Matrix, null);
        Inventory.Equip(Inventory.GetItemExpertById(1)!, 3, 2);
        amplifier.AddPieces(1, ItemSource.Matrix, null);
        Assert.True(Inventory.GetItemExpertById(1)!.IsIn(3, 2));
    }

    /// <summary>The ship has energy for a rare item, but not for an epic one.</summary>
    [Fact]
    public void Item_that_gains_rarity_stays_equipped_only_if_the_ship_has_enough_energy()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        MatrixItem amplifier = MatrixItem.OfExpert(ExpertItemId.Amplifier);
        amplifier.AddPieces(2, ItemSource.Matrix, null);
        Inventory.Equip(Inventory.GetItemExpertById(1)!, 3, 1);
        amplifier.AddPieces(3, ItemSource.Matrix, null);
        Assert.Equal((1, 3), (Inventory.GetItemExpertById(1)!.type, Inventory.GetItemExpertById(1)!.shipUsing));
        amplifier.AddPieces(4, ItemSource.Matrix, null);
        Assert.Equal((2, 0), (Inventory.GetItemExpertById(1)!.type, Inventory.GetItemExpertById(1)!.shipUsing));
    }

    [Fact]
    public void Damaged_item_record_does_not_affect_the_others()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        MGEncryptedData.SetString(
            SaveKeys.EXPERT_ITEM,
            """[{"id":1,"name":"a","type":2,"shipUsing":0,"slotUsing":0},{"id":"x"},{"id":3,"name":"b","type":0,"shipUsing":4,"slotUsing":1}]"""
        );
        Inventory.LoadDataInventory();
        Assert.Equal([1, 3], Inventory.listItem.Select(static item => item.id));
    }

    /// <summary>A ship of rank 3 has 15 energy. The moved item needs 9 and replaces a small one.</summary>
    [Fact]
    public void Energy_of_an_item_that_changes_its_slot_is_counted_only_once()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        DecodeData.Set(SaveKeys.EXPERT_RANK_SHIP + 1, 3);
        ItemExpert moved = new()
        {
            id = (int)ExpertItemId.Amplifier,
            type = 2,
            shipUsing = 1,
            slotUsing = 1,
        };
        ItemExpert small = new()
        {
            id = (int)ExpertItemId.Charger,
            type = 0,
            shipUsing = 1,
            slotUsing = 2,
        };
        ItemExpert large = new() { id = (int)ExpertItemId.Deflector, type = 2 };
        Inventory.ForceSaveData([moved, small, large]);
        Assert.True(ExpertSlots.Fits(moved, 1, 2));
        Assert.False(ExpertSlots.Fits(large, 1, 2));
        Assert.True(ExpertSlots.Fits(large, 1, 1));
    }
}
