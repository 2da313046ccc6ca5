using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A button in trial battles, where the player tries an item before buying it. Some skins, drones and expert cores
/// attack the opponent in matches. The button shows such an attack on the player's own field.
/// </summary>
public sealed class AttackTrial : Component
{
    const Key Shortcut = Key.F;
    const float AlphaWhileRunning = 0.4f;

    public GameObject Button = null!;
    public ControlGroup ButtonGroup = null!;
    public Image Icon = null!;

    MatchAttack? attack;
    bool isRunning;

    /// <summary>Returns null if the item does not attack.</summary>
    static MatchAttack? FindTrialAttack()
    {
        if (!EvolveTrial.IsHangarTrial)
            return null;
        int drone = CurrentTrial.Drone;
        if (drone > 0)
            return OpponentDroneAttack.FindForDrone(drone, DroneController.GetSkin(drone));
        int ship = CurrentTrial.Ship;
        // In a match, an expert core lends its skill only by chance. In a trial it always does.
        int lentSkill = MatchSkill.FindLentSkill(ship, core => HasCore(ship, core));
        int ownSkill = MatchSkill.Of(ship, BattleSkins.GetSkin(ship));
        return FindAttack(ship, lentSkill) ?? FindAttack(ship, ownSkill);
    }

    static bool HasCore(int ship, ExpertItemId core) =>
        Inventory.FindItemInSlot(ship, 1)?.Item.ItemId == core
        || Inventory.FindItemInSlot(ship, 2)?.Item.ItemId == core;

    static MatchAttack? FindAttack(int ship, int skill) =>
        MatchSkill.IsForSupport(ship, skill) ? new PowerUpDrop() : MatchAttack.Find(ship, skill);

    protected override void Start()
    {
        attack = FindTrialAttack();
        Button.SetActive(attack != null);
        if (attack == null)
            return;
        Icon.Sprite = Sprite.Load(attack.Icon);
        TrapManager.Enable();
    }

    protected override void Update()
    {
        if (attack != null && BattleManager.IsPlaying && Input.WasKeyPressed(Shortcut))
            ClickTrySkill();
    }

    public void ClickTrySkill()
    {
        SoundManager.Instance.PlayEffect("click");
        if (!isRunning)
            StartRoutine(Send());
    }

    /// <summary>Runs the attack. Meanwhile the ship cannot die, because that would end the trial.</summary>
    IEnumerator Send()
    {
        isRunning = true;
        ButtonGroup.Alpha = AlphaWhileRunning;
        PlayerShip.Instance.CanDie = false;
        yield return attack!.Run(PlayerShip.Instance.EvolveStage > 0, isUnprotected: false);
        isRunning = false;
        ButtonGroup.Alpha = 1;
        PlayerShip.Instance.CanDie = true;
    }
}
