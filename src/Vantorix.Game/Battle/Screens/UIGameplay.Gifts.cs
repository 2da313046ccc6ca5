namespace Vantorix.Game;

// Pickups won on the wheel of the endless mode, and items found during the battle.
public partial class UIGameplay
{
    const float GiftDelay = 3;
    const float PickupSpawnY = 8;

    /// <summary>Items found in this battle, for the result screen.</summary>
    public readonly List<TypeRewardAll> foundInBattle = [];

    /// <summary>
    /// Whether the result is still appearing, so that its buttons are disabled, and whether the player has already
    /// pressed the back key.
    /// </summary>
    public bool isResultLocked;
    public bool wantsHome;

    public void DropPower() =>
        Invoke(
            static () =>
            {
                Drop(BonusController.BULLET_ITEM_INDEX, -2);
                Drop(BonusController.BULLET_ITEM_INDEX, 2);
            },
            GiftDelay
        );

    public void DropSuper() =>
        Invoke(static () => Drop(BonusController.SUPER_ITEM_INDEX, Rng.Range(-2.5f, 2.5f)), GiftDelay);

    /// <summary>Counter of the items for the weekly quest.</summary>
    public GameObject? uiQuest;

    public void ShowQuests(bool isShown) => uiQuest?.SetActive(isShown);

    static void Drop(int kind, float x) =>
        Pools.Spawn<BonusController>("Bonus", new Vector2(x, PickupSpawnY)).SetType(kind);
}
