namespace Vantorix.Game;

/// <summary>A member's fight against the clan's boss, from its entry to what the server hears of it.</summary>
static class ClanBossFight
{
    const string Waiting = "ClanBossReport";

    /// <summary>By so much of the usual his pace grows each second.</summary>
    const float Rage = 0.003f;

    /// <summary>Bosses of the campaign, in the order in which a clan meets them.</summary>
    static readonly int[] Bosses = [1, 8, 2, 11, 5, 10, 7];

    /// <summary>Until one is met: for developers who open its battle by hand.</summary>
    static ClanBossInfo boss = new() { startHp = 12_000, currHp = 12_000 };
    static int fight;

    static string[] Reports
    {
        get => MGEncryptedData.GetString(Waiting).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        set => MGEncryptedData.SetString(Waiting, string.Join(' ', value));
    }

    public static int BossOf(ClanBossInfo boss) => Bosses[boss.bossType % Bosses.Length];

    public static string NameOf(ClanBossInfo boss) => LocalizationManager.Instance.GetLocalizedValue("txt_boss_name" + BossOf(boss));

    public static string Name => NameOf(boss);
    public static Sprite Portrait => BossBook.PortraitOf(BossOf(boss));

    public static void Enter(ClanBossEntry entry, JoinClanBossResponse answer)
    {
        if (entry == ClanBossEntry.Crystal)
            GoldInapp.TryPay(ClanBossHome.Price, SpendCrystal.PlayClanBoss, null, TransactionSource.None);
        (boss, fight) = (answer.boss, answer.fight);
    }

    /// <summary>Brings the boss into the battle as the clan has left it.</summary>
    public static void Bring(GameManager battle)
    {
        battle.clanBoss = Templates.Create(BossBook.WaveOf(BossOf(boss), 1));
        MGBossController body = battle.clanBossController = battle.clanBoss.GetInChildren<MGBossController>(inactive: true)!;
        (body.flyAwayEnabled, body.canHeal) = (false, false);
        // He has more health than one ship can take, so he must win in the end.
        (body.angryIncrAnim, body.angryIncrBullet) = (Rage, Rage);
        body.SetAngry(true);
        body.GameObject.Add<WornBoss>().Wear(body, Math.Max(1, boss.startHp), boss.currHp);
        if (GameObject.FindFirst<DameInTurn>() is { } counter)
            counter.mgBossController = body;
    }

    /// <summary>What the ship did, or all that was left. Told to the server once it can hear it.</summary>
    public static long End(bool isWon)
    {
        long damage = isWon ? boss.currHp : Math.Min(boss.currHp, GameManager.Instance.clanBossController?.Multi_GetDamageTaken().Sum() ?? 0);
        if (boss.bossId != "")
            Reports = [.. Reports, Convert.ToBase64String(Messages.Pack(new DamageClanBossRequest { bossId = boss.bossId, fight = fight, damage = damage }))];
        MGEncryptedData.Save(false);
        Tell(static () => { });
        return damage;
    }

    /// <summary>One after the other; what cannot be told now waits. The server counts each once.</summary>
    public static void Tell(Action done)
    {
        if (Reports is not [var first, ..])
        {
            done();
            return;
        }
        void GoOn()
        {
            Reports = [.. Reports.Where(report => report != first)];
            MGEncryptedData.Save(false);
            Tell(done);
        }
        QuesselRequestBehaviour.AskClan(Messages.Unpack<DamageClanBossRequest>(Convert.FromBase64String(first)), _ => GoOn(), _ => done(), _ => GoOn());
    }
}

public partial class QuesselRequestBehaviour
{
    /// <summary>The screen reads by itself what the boss is like.</summary>
    public static void InitClanBoss() => WaitScene.LoadScene("BossClan");
}
