using System.Collections;

namespace Vantorix.Game;

/// <summary>An explosion that only hits the ship at the moment it goes off.</summary>
public partial class MGLiteExplosion : Component
{
    static readonly Collider[] Found = new Collider[32];

    public int hitMask = 1 << Layers.Player;
    public ParticleSystem? fxExplosion;
    public List<ParticleSystem> fxs = [];
    public int index;
    public string acExplosion = "";
    public AudioSource? aSrc;
    public float audioMinGap = 0.2f;
    public float radius = 1.5f;

    /// <summary>Maximum number of explosion effects that play at the same time.</summary>
    public int instanceCount = 1;

    double soundUntil;

    protected override void Wake()
    {
        if (instanceCount < 2 || fxExplosion == null)
            return;
        fxs = [fxExplosion];
        while (fxs.Count < instanceCount)
            fxs.Add(Templates.Clone(fxExplosion.GameObject, fxExplosion.Transform.Parent).Get<ParticleSystem>()!);
    }

    public ParticleSystem? GetFx()
    {
        if (fxs.Count < 2)
            return fxExplosion;
        index = (index + 1) % fxs.Count;
        return fxs[index];
    }

    public void ExplodeAt(Vector2 pos)
    {
        if (GetFx() is { } effect)
        {
            effect.Transform.Position = pos;
            effect.Play();
        }
        PlaySound();
        for (int i = Physics.OverlapCircle(pos, radius, Found, hitMask) - 1; i >= 0; i--)
        {
            if (Found[i].GetInParent<Player>() is not { } ship)
                continue;
            ship.TakeBlast();
            return;
        }
    }

    void PlaySound()
    {
        if (!aSrc.IsAlive())
        {
            SoundManager.Instance.PlaySoundFx(
                acExplosion,
                1,
                audioMinGap,
                side: SoundManager.PanOf(Transform.Position)
            );
        }
        else if (Time.Now >= soundUntil)
        {
            aSrc.Play();
            soundUntil = Time.Now + audioMinGap;
        }
    }
}

/// <summary>A cold explosion. It cools the ship at once, and continues to do so while the ship stays near.</summary>
public partial class MGFreezingExplosion : Component
{
    public string acExp = "";
    public float radius = 2;
    public float expTemp = -20;
    public float tempPerSec = -10;
    public bool despawnOnDeactivate = true;
    public bool exploded;
    public Animator? anim;
    public ParticleSystem? fxExp;
    public List<GameObject> disableOnExp = [];

    protected override void OnEnable()
    {
        anim?.Play("Attack");
        Show(true);
    }

    protected override void OnDisable() => exploded = false;

    void Show(bool on)
    {
        foreach (GameObject obj in disableOnExp)
            obj.SetActive(on);
    }

    bool IsShipNear =>
        TheShip.Transform is { } ship && Vector2.DistanceSquared(ship.Position, Transform.Position) <= radius * radius;

    public void Explode()
    {
        exploded = true;
        Show(false);
        fxExp?.Play();
        if (IsShipNear)
            TheShip.Player!.temperature += expTemp;
        SoundManager.Instance.PlaySoundFx(acExp, side: SoundManager.PanOf(Transform.Position));
    }

    protected override void Update()
    {
        if (exploded && IsShipNear)
            TheShip.Player!.AddTempInFrame(tempPerSec * Time.Delta);
    }

    public void Deactivate()
    {
        if (!despawnOnDeactivate || !PoolUtils.Despawn(Transform))
            GameObject.SetActive(false);
    }
}

/// <summary>Disables the weapon of a ship that comes near.</summary>
public partial class MGEMPTrap : Component
{
    public float radius = 2;
    public float duration = 1;
    public ParticleSystem? psNoTether;
    public ParticleSystem? psTether;
    public ParticleSystem? psFlare;
    public Transform? tetherContainer;
    public Color colorTether = Color.Hex("#FF3030");
    public Color colorNoTether = Color.Hex("#3060FF");
    public bool canDisruptShield;

    bool isTethered;

    protected override void PhysicsStep()
    {
        if (TheShip.Controller is not { } ship)
            return;
        bool isNear = Vector2.DistanceSquared(ship.Transform.Position, Transform.Position) <= radius * radius;
        if (isNear)
        {
            ship.FreezeWeapon(duration);
            if (canDisruptShield)
                TheShip.Player?.ForceDeactivateShield();
            if (tetherContainer.IsAlive())
                tetherContainer.Rotation = SkarvelUtil.GetZAngleFromTwoPositions(
                    tetherContainer.Position,
                    ship.Transform.Position
                );
        }
        if (isNear != isTethered)
            Switch(isNear);
    }

    void Switch(bool tethered)
    {
        isTethered = tethered;
        (tethered ? psNoTether : psTether)?.Stop();
        (tethered ? psTether : psNoTether)?.Play();
        psFlare?.SetStartColor(tethered ? colorTether : colorNoTether);
    }
}

/// <summary>Plays an effect and its sound once, and then returns to its pool.</summary>
public partial class MGEffectOneShot : Component
{
    public ParticleSystem? ps;
    public string ac = "";
    public float duration;
    public bool despawnOnFinish = true;

    public void Play()
    {
        ps?.Play();
        SoundManager.Instance.PlaySoundFx(ac);
        if (duration > 0)
            StartRoutine(End());
    }

    IEnumerator End()
    {
        yield return Wait.Seconds(duration);
        if (despawnOnFinish)
            PoolUtils.Despawn(Transform);
    }
}
