using System.Collections;

namespace Vantorix.Game;

/// <summary>The spawner of an enemy wave. Its object is the wave: it goes when the last enemy has gone.</summary>
public partial class SpawnEnemy : BaseSpawner
{
    public string nameData = "";
    public bool isWaveSwapp, checkMove, nowEndMove, attachBomb, attachRocket;
    public float delayStartSwapp, randomTimeShot, speedBullBonus;
    public float timedelayMoveEndless = 5;
    public int totalEnemyModifylHard = 2, totalEnemyModifylCrazy = 2;
    public bool isMiniWave, isTrap;

    WaveData data = new();
    int hpBonus;
    int toCome;
    bool startCheckEnd;

    protected override void Start()
    {
        data = WaveTemplates.Load(nameData);
        if (data.Enemies.Count != data.Flights.Count)
            Log.Error("================ Cần xem lại Data, Level này bị lỗi: " + nameData);
        GameObject.SetActive(false);
    }

    public override void StartSpawn()
    {
        if (!isMiniWave && !isTrap)
        {
            ItemManager.enemyDeathCount = 0;
            // Holds the wave until the last enemy has come.
            WaveCount.Enter(this);
            toCome = data.Enemies.Count;
            if (toCome == 0)
                WaveCount.Leave(this);
        }
        for (int i = 0; i < data.Enemies.Count; i++)
        {
            EnemyObject fighter = data.Enemies[i].Copy();
            EnemyFlyObject flight = data.Flights[Math.Min(i, data.Flights.Count - 1)].Copy();
            if (nowEndMove)
                flight.delayTimeStart = 0;
            if (flight.hitTofly)
                flight.jumpToChar = false;
            fighter.speedBullet = Math.Clamp(fighter.speedBullet, 2, 12);
            flight.durationHit = Math.Max(flight.durationHit, 1.2f);
            StartRoutine(Spawn(fighter, flight, i));
        }
        startCheckEnd = true;
    }

    IEnumerator Spawn(EnemyObject fighter, EnemyFlyObject flight, int index)
    {
        for (int frame = 0; frame < index; frame++)
            yield return null;
        if (flight.delayTimeStart > 0)
            yield return Wait.Seconds(flight.delayTimeStart);
        string template = flight.isSquidMove ? "EnemySquid" : flight.isTeleEnemy ? "EnemyGun" : "EnemyNew";
        GameObject thing = Pools.Spawn(template, new Vector2(8, 0), Transform.Rotation, Transform);
        Enemy enemy = thing.Get<Enemy>()!;
        enemy.isMiniWave = isMiniWave || isTrap;
        enemy.SetInfo(
            fighter.hp + hpBonus, fighter.percentBonus, fighter.dropType, fighter.pointForDie, fighter.delayStartFire,
            speedBullBonus + fighter.speedBullet, fighter.isFire, fighter.isFireBomb, fighter.isLoop, fighter.timeLoop,
            fighter.isShield, fighter.timeDelayShield, fighter.isFrozenAttack, fighter.typeEnemy, randomTimeShot,
            (DropBonusEnemy)fighter.dropBonusEnemy, fighter.isDeadZone, fighter.rateFire, fighter.bigEnemy, fighter.isDropBonusDailyChallenge);
        enemy.StartNew(checkMove ? flight.durationMove : 0, 0);
        Fly(thing.Get<EnemyFly>()!, flight);
        if (--toCome == 0)
            WaveCount.Leave(this);
    }

    void Fly(EnemyFly fly, EnemyFlyObject f) => fly.StartFly(
        f.paths, f.loopPath, f.isCuver, f.durationMove, f.hitTofly, f.durationHit, f.jumpToChar, f.delayJump,
        f.moveToChar, f.durationMoveToChar, f.newType, f.delayTimeStart, f.isSquidMove, f.timeDelayMoveSquid,
        f.durationSquidMove, f.durationBetweentSquidMove, f.isMoveRound, f.isLoopMoveAroud, f.delayStartMoveAround,
        f.delayNextMoveAround, f.nextSwad, f.isSwapped, f.isMoveType2, f.durationNextPointV2, f.durationTransit,
        f.durationMove2, f.speedMove2, f.pathsV2, f.isNewApear, f.isSwappedEnemy, f.durationSwap, f.totalPointSwapp,
        f.pathsPointSwap, f.idSwapp, f.isTeleEnemy, f.timeBetwenMove, f.durationMoveTele, f.flyEndless,
        timedelayMoveEndless, f.protectedEne, isMiniWave || isTrap);

    protected override void OnDestroy() => WaveCount.Leave(this);

    protected override void Update()
    {
        if (isMiniWave || isTrap || !startCheckEnd || GameManager.state != GameManager.State.Playing || WaveCount.Count > 0)
            return;
        GameObject.Destroy();
    }
}
