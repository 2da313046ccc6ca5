namespace Vantorix.Game;

/// <summary>Looks of ship 3 with two guns that aim by themselves.</summary>
public class MGShipSkin_3Sub : MGShipSkin
{
    static MGShipSkin_3Sub? live;

    public static MGShipSkin_3Sub? instance_3sub => live is { IsActiveAndEnabled: true } ? live : null;

    public Transform[] tMuzzles = [];

    protected override void OnEnable()
    {
        base.OnEnable();
        live = this;
    }
}

/// <summary>Looks of ship 4 with two missile launchers.</summary>
public class MGShipSkin_4 : MGShipSkin
{
    static MGShipSkin_4? live;

    public static MGShipSkin_4? ship4Instance => live is { IsActiveAndEnabled: true } ? live : null;

    public SpriteRenderer[] missileRenderers = [];

    protected override void OnEnable()
    {
        base.OnEnable();
        live = this;
    }

    /// <summary>The launcher that has just fired is empty, the other is loaded.</summary>
    public void ShowLauncher(bool right)
    {
        for (int i = 0; i < missileRenderers.Length; i++)
            missileRenderers[i].Enabled = right == (i == 0);
    }
}
