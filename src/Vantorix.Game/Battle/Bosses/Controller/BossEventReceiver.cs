namespace Vantorix.Game;

/// <summary>
/// Receives the events of a boss's animation clips, which call its methods by name. It sits on the same object as the
/// animator, and paths in arguments lead to objects below that one. Missing targets are ignored.
/// </summary>
public sealed class BossEventReceiver : Component
{
    public BossController? Boss;

    /// <summary>The boss's shots by the name of their object, which is how clips refer to them.</summary>
    public readonly Dictionary<string, BaseShot> ShotsByName = [];

    readonly Dictionary<string, GameObject?> objectsByPath = [];

    protected override void Wake()
    {
        foreach (BaseShot shot in GetAllInChildren<BaseShot>(inactive: true))
        {
            if (!ShotsByName.TryAdd(shot.Name, shot))
                Log.Error($"A boss has two shots with the name {shot.Name}");
            if (shot.ShotSound == "")
                SetDefaultSound(shot);
        }
    }

    static void SetDefaultSound(BaseShot shot)
    {
        shot.ShotSound = "boss-shot";
        shot.ShotSoundVolume = 0.7f;
        shot.MinShotSoundInterval = 0.12f;
    }

    /// <summary>The idle animation has a layer of its own and continues under all attacks.</summary>
    protected override void OnEnable() => Get<Animator>()?.Play("Idle");

    /// <summary>Fires a shot once, and shows the recoil of the boss.</summary>
    public void OnFire(string shotName)
    {
        if (!BattleManager.IsPlaying || Boss is { Trick.IsAttacking: true } or { IsJumping: true })
            return;
        if (!ShotsByName.TryGetValue(shotName, out BaseShot? shot) || !shot.Exists() || !shot.GameObject.IsActive)
            return;
        shot.FireShot();
        if (Boss is { Stun.IsActive: false, IsPlayingDeathAnimation: false })
            Boss.Recoil?.Show();
    }

    public void OnMainAttackStart() => Boss?.Attacks.OnMainAttackStart();

    /// <summary>Called when a round of the main attack, or another attack, is over.</summary>
    public void OnAttackFinished() => Boss?.Attacks.OnAttackFinished();

    public void OnHoldInPlace(int isOn) => Boss?.IsHeldInPlace = isOn > 0;

    public void OnSetJumping(int isOn) => Boss?.IsJumping = isOn > 0;

    public void OnLeap() => Boss?.Mover?.Leap();

    public void OnFinishLeap() => Boss?.Mover?.EndLeap();

    public void OnJumpNow() => Boss?.Mover?.StopAndJump();

    public void OnJumpPrepared() => Boss?.Mover?.JumpDown();

    public void OnDeathAnimationEnd() => Boss?.KillWithoutAnimation();

    /// <summary>
    /// Plays a sound. Behind the game-over screen the boss keeps moving, but silently.
    /// </summary>
    public void OnPlaySound(string clip)
    {
        if (BattleManager.State != BattleState.ShipLost)
            SoundManager.Instance.PlayEffect(clip);
    }

    public void OnShakeScreen() => BattleCamera.Instance?.ShakeCamera(new BattleCamera.ShakeSettings());

    /// <summary>Shakes the screen less strongly, and without protecting the ship.</summary>
    public void OnShakeScreenLightly(float seconds) =>
        BattleCamera.Instance?.ShakeContainer(seconds, distance: Math.Clamp(seconds, 0.1f, 0.5f));

    /// <summary>Shows an explosion at a random point of the part.</summary>
    public void OnShowExplosion(string path)
    {
        // Greatest distance from the centre, relative to the size of the part.
        const float MaxOffset = 0.35f;
        if (ObjectAt(path) is not { IsActive: true } part)
            return;
        Bounds area =
            part.GetInChildren<SpriteRenderer>()?.Bounds
            ?? new Bounds(part.Transform.Position, part.Transform.Position);
        Vector2 offset = new(GameRandom.Range(-MaxOffset, MaxOffset), GameRandom.Range(-MaxOffset, MaxOffset));
        Vector2 position = area.Center + offset * area.Size;
        Explosions.Play("Explosion", position, scale: GameRandom.Range(1.2f, 2));
        SoundManager.Instance.PlayEffect(Sounds.EnemyDeath, minGap: 0.02f);
        OnShakeScreenLightly(0.2f);
    }

    /// <summary>Calls a method, given as "path|Method", on the object's first component that has it.</summary>
    public void OnInvoke(string pathAndMethod)
    {
        int separator = pathAndMethod.IndexOf('|');
        if (separator < 0 || ObjectAt(pathAndMethod[..separator]) is not { } target)
            return;
        string method = pathAndMethod[(separator + 1)..];
        foreach (Component component in target.GetAll<Component>())
        {
            if (component.Call(method))
                return;
        }
    }

    /// <summary>Returns the object at a path, or null. Lookups are cached.</summary>
    GameObject? ObjectAt(string path)
    {
        if (!objectsByPath.TryGetValue(path, out GameObject? target) || !target.Exists())
            objectsByPath[path] = target = Transform.Find(path)?.GameObject;
        return target;
    }
}
