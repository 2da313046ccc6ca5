namespace Vantorix.Game;

/// <summary>A skin of ship 3 with two self-aiming guns.</summary>
public class MGShipSkin_3Sub : MGShipSkin
{
    static MGShipSkin_3Sub? lastEnabled;

    public static MGShipSkin_3Sub? instance_3sub => lastEnabled is { IsActiveAndEnabled: true } ? lastEnabled : null;

    const float TurnSpeed = 420;

    /// <summary>The left and the right gun, and their muzzles.</summary>
    public Transform[] guns = [];
    public Transform[] tMuzzles = [];

    protected override void OnEnable()
    {
        base.OnEnable();
        lastEnabled = this;
    }

    /// <summary>
    /// Aims each gun at the nearest enemy on its side, or at the nearest one anywhere if that side is empty.
    /// </summary>
    protected override void Update()
    {
        if (isUI || !PlayerController.instanceExists)
            return;
        for (int i = 0; i < guns.Length; i++)
        {
            Enemy? target =
                PlayerController.Instance.GetClosestEnemy(i == 0 ? -1 : 1, true)
                ?? PlayerController.Instance.GetClosestEnemy(0, true);
            float targetRotation = target == null ? 0 : Angles.Of(target.Transform.Position - guns[i].Position) - 90;
            guns[i].Rotation = Angles.Towards(guns[i].Rotation, targetRotation, TurnSpeed * Time.Delta);
        }
    }
}

/// <summary>A skin of ship 4 with two missile launchers.</summary>
public class MGShipSkin_4 : MGShipSkin
{
    static MGShipSkin_4? lastEnabled;

    public static MGShipSkin_4? ship4Instance => lastEnabled is { IsActiveAndEnabled: true } ? lastEnabled : null;

    public SpriteRenderer[] missileRenderers = [];

    protected override void OnEnable()
    {
        base.OnEnable();
        lastEnabled = this;
    }

    /// <summary>Shows the launcher that has just fired as empty and the other one as loaded.</summary>
    public void ShowLauncher(bool right)
    {
        for (int i = 0; i < missileRenderers.Length; i++)
            missileRenderers[i].Enabled = right == (i == 0);
    }
}
