using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Lets the player see the match skill of a skin, drone or expert core in a trial: the attack comes to the player's own
/// field.
/// </summary>
public sealed class AttackTrial : Component
{
    const Key Shortcut = Key.F;
    const float Waiting = 0.4f;

    public GameObject button = null!;
    public CanvasGroup look = null!;
    public Image icon = null!;

    MatchAttack? attack;
    bool isRunning;

    static MatchAttack? FindAttack()
    {
        if (!TryEvolve.IsTrial)
            return null;
        int drone = ItemManager.miniShipTryNow;
        if (drone > 0)
            return OpponentDroneAttack.Decode(OpponentDroneAttack.Encode(drone, MiniShipController.SkinOf(drone)));
        int ship = ItemManager.shipTryNow;
        return Of(ship, LentSkill(ship)) ?? Of(ship, Math.Max(0, ItemManager.SkinOf(ship)));
    }

    static MatchAttack? Of(int ship, int skill) =>
        MatchAttack.IsHelp(ship, skill) ? new PowerUpDrop() : MatchAttack.Of(ship, skill);

    /// <summary>In a match, an expert core lends its attack only by chance. In a trial it always does.</summary>
    static int LentSkill(int ship)
    {
        bool Has(ExpertItemId core) =>
            Inventory.InSlot(ship, 1)?.Item.itemId == core || Inventory.InSlot(ship, 2)?.Item.itemId == core;
        return ship > 1 && Has(ExpertItemId.ZorvaneCore) ? 3
            : Has(ExpertItemId.PredatorCore) ? 5
            : 0;
    }

    protected override void Start()
    {
        attack = FindAttack();
        button.SetActive(attack != null);
        if (attack == null)
            return;
        icon.Sprite = Sprite.Load(attack.Icon);
        GameManager.Instance.EnableTraps();
    }

    protected override void Update()
    {
        if (attack != null && GameManager.isPlaying && Input.KeyDown(Shortcut))
            ClickTrySkill();
    }

    public void ClickTrySkill()
    {
        SoundManager.Instance.PlaySoundFx("click");
        if (!isRunning)
            StartRoutine(Send());
    }

    /// <summary>The ship cannot die from the attack, so that it does not end the trial.</summary>
    IEnumerator Send()
    {
        isRunning = true;
        look.Alpha = Waiting;
        Player.Instance.canDie = false;
        yield return attack!.Send(Player.Instance.evolveLevel > 0, isUnrestricted: false);
        isRunning = false;
        look.Alpha = 1;
        Player.Instance.canDie = true;
    }
}
