namespace Vantorix.Game;

/// <summary>A falling egg. What is in it hatches when it is shot open.</summary>
public partial class EggController : Component, IHitReceiver
{
    public string hatchTemplate = "";
    public float speed, hp;
    public int point;

    protected override void Update()
    {
        Transform.Position -= Transform.Up * (speed * Time.Delta);
        if (Transform.Position.Y <= -7)
            GameObject.Destroy();
    }

    protected override void OnContactBegin(Contact contact) => OnGetHit(contact.Object);

    public void OnGetHit(GameObject other)
    {
        if (other.Tag != "bull" || hp <= 0)
            return;
        hp -= other.Get<BulletController>()?.dmg ?? 0;
        SkarvelObjectPool.ReleasePooledObject(other);
        if (hp > 0)
            return;
        if (GameManager.Instance is { endless: true } or { isEvent: true } or { isTournament: true })
            UIGameplay.instance?.scoreController?.AddPoint(point);
        Templates.Create(hatchTemplate, Transform.Position);
        GameObject.Destroy();
    }
}

/// <summary>Picks one of several looks each time it appears.</summary>
public partial class CheatRandomSprite : Component
{
    public SpriteRenderer sprBody = null!, sprWing1 = null!, sprWing2 = null!;
    public Sprite[] listSprBody = [], listSprWing = [];
    public Animator? animEnemy;

    protected override void OnEnable()
    {
        int look = Rng.Range(0, listSprBody.Length);
        sprBody.Sprite = listSprBody[look];
        sprWing1.Sprite = sprWing2.Sprite = listSprWing[look];
        animEnemy?.SetInt("state", 1);
    }

    protected override void Update()
    {
        if (Transform.Position.Y < -7)
            GameObject.SetActive(false);
    }
}
