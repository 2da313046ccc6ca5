using System.Globalization;

namespace Vantorix.Server;

/// <summary>Awards for everybody who has fought a boss. They are paid by mail as soon as the boss is over.</summary>
public sealed partial class ClanBosses
{
    /// <summary>
    /// Pays what the player is owed for bosses of his present and former clans. Called when he reads his mail, because
    /// nobody else may look at these bosses.
    /// </summary>
    public void PayOwedAwards(ClanPlayer player)
    {
        IEnumerable<int> clanIds = player.FormerClanIds.Append(player.Member.ClanId).Distinct();
        foreach (Clan clan in clanIds.Select(clans.Find).OfType<Clan>())
            PayAwardsIfOver(clan);
    }

    /// <summary>Pays everybody who has fought the clan's boss, if it has been defeated or has left.</summary>
    public void PayAwardsIfOver(Clan clan) => _ = UpdateAndGet(clan);

    /// <summary>Pays for the boss before the last member leaves, because the clan and its boss end with him.</summary>
    public void PayBeforeLastMemberLeaves(string playerId)
    {
        if (clans.Find(clans.GetPlayer(playerId).Member.ClanId) is not { MemberIds.Count: 1 } clan)
            return;
        ClanBoss boss = UpdateAndGet(clan);
        boss.EndTime = Math.Min(boss.EndTime, clans.Now);
        PayAwards(clan, boss);
    }

    /// <summary>
    /// Sends the awards by mail, as soon as the boss was defeated or has left. Members who report later are paid then.
    /// Returns whether anybody was paid.
    /// </summary>
    bool PayAwards(Clan clan, ClanBoss boss)
    {
        if (IsOpen(boss) || !boss.Fighters.Values.Any(static fighter => !fighter.IsAwardPaid && fighter.Damage > 0))
            return false;
        List<ClanBossScore> ranking = GetMemberScores(clan, boss);
        foreach ((string id, ClanBoss.Fighter fighter) in boss.Fighters)
        {
            if (fighter.IsAwardPaid || fighter.Damage <= 0)
                continue;
            fighter.IsAwardPaid = true;
            int place = 1 + ranking.FindIndex(score => score.PlayerId == id);
            if (place > 0)
                mail.Deliver(id, CreateAwardMail(fighter.Damage, place, isWon: boss.DefeatTime > 0));
        }
        return true;
    }

    static MailMessage CreateAwardMail(long damage, int place, bool isWon)
    {
        string title = isWon ? "mail_boss_won" : "mail_boss_lost";
        (MailItem Item, int Amount)[] awards = isWon
            ? [(MailItem.Gold, 3000), (MailItem.ClanGold, 40)]
            : [(MailItem.Gold, 1000), (MailItem.ClanGold, 10)];
        if (isWon && place == 1)
            awards = [.. awards, (MailItem.NormalChest, 1)];
        return new()
        {
            Title = title,
            Text = title + "_text",
            PlaceholderValues =
            [
                damage.ToString(CultureInfo.InvariantCulture),
                place.ToString(CultureInfo.InvariantCulture),
            ],
            Items = [.. awards.Select(static award => award.Item)],
            ItemAmounts = [.. awards.Select(static award => award.Amount)],
        };
    }
}
