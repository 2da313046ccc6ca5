namespace Vantorix.Game;

// Pickups won on the wheel of the endless mode, and items found during the battle.
public partial class BattleScreen
{
    const float GiftDelay = 3;
    const float PickupSpawnY = 8;

    /// <summary>Items found in this battle, for the result screen.</summary>
    public readonly List<RewardType> FoundRewards = [];

    /// <summary>Whether the result is still appearing, so that its buttons are disabled.</summary>
    public bool IsResultLocked;

    /// <summary>Whether the player has pressed the back key in the meantime.</summary>
    public bool HasPressedBack;

    /// <summary>Counter of the items for the weekly quest.</summary>
    public GameObject? QuestCounter;

    public void DropPowerPickups() =>
        CallLater(
            static () =>
            {
                DropPickup(Pickup.PowerUp, -2);
                DropPickup(Pickup.PowerUp, 2);
            },
            GiftDelay
        );

    public void DropSuperPickup() =>
        CallLater(static () => DropPickup(Pickup.SuperMode, GameRandom.Range(-2.5f, 2.5f)), GiftDelay);

    public void ShowQuestCounter(bool isShown) => QuestCounter?.SetActive(isShown);

    static void DropPickup(int type, float x) =>
        Pools.Spawn<Pickup>("Bonus", new Vector2(x, PickupSpawnY)).SetType(type);
}
