namespace Vantorix.Tests;

public class ExpertItemTests
{
    public static TheoryData<ExpertItemId> Kinds => [.. ItemManager.ReadyExpertItems];

    static GameManager Fly(ExpertItemId kind, int rarity, int level = 12) => TestBattle.Begin(level, before: () =>
        Inventory.AddItem(new ItemExpert { id = (int)kind, type = rarity, shipUsing = 1, slotUsing = 1 }, ItemSource.NONE, hack: true));

    static PlayerStatModifier[] Modifiers(GameManager battle) =>
        [.. typeof(GameManager).GetFields().Where(static field => field.FieldType == typeof(PlayerStatModifier)).Select(field => (PlayerStatModifier)field.GetValue(battle)!)];

    static float[] Totals(GameManager battle) => [.. Modifiers(battle).Select(static modifier => modifier.total)];

    /// <summary>All that a battle brings: waves, other ships, a super mode, deaths and revives.</summary>
    [Theory]
    [MemberData(nameof(Kinds))]
    public void Nothing_stacks_and_nothing_outlives_the_ship_that_carries_it(ExpertItemId kind)
    {
        for (int rarity = 0; rarity <= 3; rarity++)
        {
            GameManager battle = Fly(kind, rarity);
            TestShip.Run(0.5f);
            ExpertItemHUDSlot slot = battle.hud!.expertItems[0]!;
            Assert.Equal(kind, slot.eItem.itemId);
            float[] equipped = Totals(battle);
            foreach (ExpertItem_ConditionId trigger in Enum.GetValues<ExpertItem_ConditionId>())
                GameManager.ExpertItem_OnConditionTriggered(trigger, forced: trigger == ExpertItem_ConditionId.Chance, GameManager.aliveEnemies.FirstOrDefault());
            TestShip.Run(1);
            Player.Instance.ClearInvulStatus();
            Player.Instance.Die(true);
            TestShip.Run(3);
            if (GameManager.state == GameManager.State.GameOver)
                UIGameplay.instance!.ClickReviveFree();
            TestShip.Run(1);
            Assert.Equal(equipped, Totals(battle));
            Player.Instance.ChangePlayer(2);
            TestShip.Run(0.5f);
            Assert.False(slot.GameObject.ActiveSelf);
            Assert.All(Totals(battle), static total => Assert.Equal(0, total));
            Assert.False(Player.Instance.isChronoProtected);
        }
    }

    /// <summary>One item waits for no hit, the other rests after the first.</summary>
    [Theory]
    [InlineData(ExpertItemId.Amplifier)]
    [InlineData(ExpertItemId.ZorvaneCore)]
    public void A_hit_that_changes_nothing_costs_no_memory(ExpertItemId kind)
    {
        Fly(kind, 3);
        TestShip.Run(0.5f);
        GameManager.ExpertItem_OnConditionTriggered(ExpertItem_ConditionId.OnHitEnemy, false, null);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 1000; i++)
            GameManager.ExpertItem_OnConditionTriggered(ExpertItem_ConditionId.OnHitEnemy, false, null);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    [Fact]
    public void Once_in_a_battle_time_turns_back_also_after_a_change_of_ship()
    {
        GameManager battle = Fly(ExpertItemId.Chronoshpere, 3);
        Inventory.AddItem(new ItemExpert { id = (int)ExpertItemId.Chronoshpere, type = 3, shipUsing = 1, slotUsing = 1 }, ItemSource.NONE, hack: true);
        TestShip.Run(0.5f);
        Player.Instance.ChangePlayer(2);
        Player.Instance.ChangePlayer(0);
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

    /// <summary>Until then it cannot be steered.</summary>
    [Fact]
    public void The_ship_comes_back_as_soon_as_ever_when_the_game_was_paused_while_time_turned_back()
    {
        Fly(ExpertItemId.Chronoshpere, 3);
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
    public void Pieces_make_an_item_and_raise_it(int pieces, int rarity)
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        Rewards.Grant(TypeRewardAll.EXPERT_HEAD_HUNTER, pieces, TransactionSource.None, null);
        Assert.Equal(rarity, Inventory.GetTypeItemOwned((int)ExpertItemId.Headhunter));
        Inventory.LoadDataInventory();
        Assert.Equal(rarity, Inventory.GetTypeItemOwned((int)ExpertItemId.Headhunter));
    }

    [Fact]
    public void An_equipped_item_stays_where_it_is_when_more_pieces_change_nothing()
    {
        TestProfile.Fresh();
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
    public void An_item_that_grows_stays_on_its_ship_while_the_energy_lasts()
    {
        TestProfile.Fresh();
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
    public void A_damaged_record_takes_no_other_with_it()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        MGEncryptedData.SetString(GAMESTATE.EXPERT_ITEM, """[{"id":1,"name":"a","type":2,"shipUsing":0,"slotUsing":0},{"id":"x"},{"id":3,"name":"b","type":0,"shipUsing":4,"slotUsing":1}]""");
        Inventory.LoadDataInventory();
        Assert.Equal([1, 3], Inventory.listItem.Select(static item => item.id));
    }

    /// <summary>A ship of the third rank has energy for 15. The item that moves takes 9, and takes the place of a small one.</summary>
    [Fact]
    public void An_item_that_changes_its_slot_is_counted_once()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        DecodeData.Set(GAMESTATE.EXPERT_RANK_SHIP + 1, 3);
        ItemExpert moved = new() { id = (int)ExpertItemId.Amplifier, type = 2, shipUsing = 1, slotUsing = 1 };
        ItemExpert small = new() { id = (int)ExpertItemId.Charger, type = 0, shipUsing = 1, slotUsing = 2 };
        ItemExpert large = new() { id = (int)ExpertItemId.Deflector, type = 2 };
        Inventory.ForceSaveData([moved, small, large]);
        Assert.True(ExpertSlots.Fits(moved, 1, 2));
        Assert.False(ExpertSlots.Fits(large, 1, 2));
        Assert.True(ExpertSlots.Fits(large, 1, 1));
    }
}
