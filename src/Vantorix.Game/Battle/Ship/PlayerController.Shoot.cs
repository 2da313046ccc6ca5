namespace Vantorix.Game;

public partial class PlayerController
{
    public bool shootBanned;
    public bool isOnShotBanMiniGame;
    public bool isPlayingTransAnim;
    public ShieldType shieldType;
    public BombType bombType { get; set; }

    public event Action<bool>? onShootBanned;

    [Unbuilt("shot timer")]
    public void Shoot() { }

    [Unbuilt("shot timer")]
    public void Fire(bool super) { }

    [Unbuilt("shoot ban")]
    public bool CheckShootBanned()
    {
        onShootBanned?.Invoke(false);
        return false;
    }

    public bool GetShootBanned() => shootBanned;
}
