/*
 * Shows the booster counts before a battle and settles the player's choices when the dialog
 * closes. Enabling it clears the check flag and the chosen ship and refills the labels. Disabling
 * it reads that flag: if it is set, the choices stay in ItemManager; otherwise they are granted
 * back and cleared. The flag must therefore be set before the dialog is disabled.
 */
namespace Vantorix.Game;

/// <summary>The boosters before a battle. Who closes it without flying gets back what was chosen.</summary>
public class DialogItemManager : Component
{
    public SpriteRenderer? life, powerUp, superPower, boom, shied;
    public ImageChange? spaceShip;
    public bool checkShow;

    /// <summary>A battle was started from here.</summary>
    public static bool check;

    protected override void OnEnable()
    {
        (check, checkShow) = (false, true);
        UpdateValueItem();
    }

    /// <summary>VIP levels lift the limit of all but the power-up.</summary>
    public void UpdateValueItem()
    {
        (SpriteRenderer? Booster, int Count, int UnlimitedFrom)[] boosters =
        [
            (life, ItemManager.numLife, 10), (powerUp, ItemManager.numPower, int.MaxValue), (superPower, ItemManager.numSuper, 9),
            (boom, ItemManager.numBoom, 7), (shied, ItemManager.numShield, 8),
        ];
        foreach ((SpriteRenderer? booster, int count, int unlimited) in boosters)
        {
            // At VIP 8, for example, boom and shied read "Unlimit" while life and superPower still
            // show counts. No level reaches int.MaxValue, so powerUp keeps its count.
            if (booster?.GetInChildren<TextMesh>() is { } text)
                text.Value = ItemManager.vip >= unlimited ? "Unlimit" : "X" + count;
        }
        ShowNoShip();
        ItemManager.startShip = 0;
    }

    void ShowNoShip()
    {
        spaceShip?.ChangeImage(0);
        spaceShip?.Transform.Parent?.GameObject.Get<ImageChange>()?.ChangeImage(0);
    }

    protected override void OnDisable()
    {
        checkShow = false;
        if (check)
            return;
        foreach (SpriteRenderer? booster in new[] { life, powerUp, superPower, boom, shied })
            booster?.Transform.Parent?.GameObject.Get<ImageChange>()?.ChangeImage(0);
        ShowNoShip();
        // 0 means no ship was chosen. The stored choice is one lower than the number the stock
        // uses, so a choice of 2 returns one of ship 3.
        if (ItemManager.startShip > 0)
            ItemManager.AddNumSpaceShip(ItemManager.startShip + 1, 1);
        ItemManager.startShip = 0;
        GiveBack(ref ItemManager.life, TypeRewardAll.ITEM_LIFE);
        GiveBack(ref ItemManager.powerUp, TypeRewardAll.ITEM_POWER);
        GiveBack(ref ItemManager.superPower, TypeRewardAll.ITEM_SUPER);
        // GiveBack clears only these local copies, so the two flags themselves are reset after the
        // calls.
        bool bomb = ItemManager.activeBoom, shield = ItemManager.activeInvi;
        GiveBack(ref bomb, TypeRewardAll.ITEM_MISSILE);
        GiveBack(ref shield, TypeRewardAll.ITEM_SHIELD);
        ItemManager.activeBoom = ItemManager.activeInvi = false;
    }

    static void GiveBack(ref bool chosen, TypeRewardAll booster)
    {
        if (chosen)
            Rewards.Grant(booster, 1, TransactionSource.None, null);
        chosen = false;
    }
}
