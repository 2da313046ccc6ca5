namespace Vantorix.Game;

// What a battle gives beside its own: what a wheel won for it, and the offers after it.
public partial class UIGameplay
{
    const float BeforeGift = 3, AboveView = 8;

    /// <summary>Evolve stones that were picked up: the result shows them.</summary>
    public readonly List<TypeRewardAll> foundInBattle = [];

    /// <summary>The result is still coming in: its buttons wait, and so does who has pressed the back key already.</summary>
    public bool holdsPlayer, wantsHome;

    public void DropPower() => Invoke(static () =>
    {
        Drop(BonusController.BULLET_ITEM_INDEX, -2);
        Drop(BonusController.BULLET_ITEM_INDEX, 2);
    }, BeforeGift);

    public void DropSuper() => Invoke(static () => Drop(BonusController.SUPER_ITEM_INDEX, Rng.Range(-2.5f, 2.5f)), BeforeGift);

    /// <summary>The counter of the weekly hunt.</summary>
    public GameObject? uiQuest;

    public void ShowQuests(bool isShown) => uiQuest?.SetActive(isShown);

    static void Drop(int kind, float x) => Pools.Spawn<BonusController>("Bonus", new Vector2(x, AboveView)).SetType(kind);
}
