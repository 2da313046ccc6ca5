namespace Vantorix.Server;

/// <summary>Made-up members in the lobby: they ask for fights, and say little, in every language.</summary>
sealed partial class ClanLobby
{
    /// <summary>The game shows them as faces.</summary>
    static readonly string[] Faces = [":D", "8)", ":o"];

    static long NextQuestion() => Environment.TickCount64 + Random.Shared.Next(15_000, 35_000);

    /// <summary>Who only looks on is asked by somebody of the others.</summary>
    void LetRivalsAsk()
    {
        foreach (Guest guest in guests.Values.Where(static guest => Environment.TickCount64 >= guest.AskedAt).ToArray())
        {
            guest.AskedAt = NextQuestion() + 60_000;
            if (guest.CanPay && !invitations.Exists(open => open.Has(guest.Id)) && wars.Find(guest.War) is { } war && war.IsOn(book.Now) && ClanMatchRules.StakeOf(wars.TurnsOf(war, guest.Id)) is { } stake
                && Opponents(war, guest.Clan).FindAll(mate => mate.state == ClanMateState.Ready && wars.IsMember(war, mate.id) && Rival.IsOne(mate.id)) is { Count: > 0 } ready)
                Add(ready[Random.Shared.Next(ready.Count)].id, guest.Id, war.id, stake);
        }
    }

    void LetSomebodyAnswer(Guest guest) => turns.Later(TimeSpan.FromSeconds(2 + 3 * Random.Shared.NextDouble()), () =>
    {
        if (wars.Find(guest.War) is { isOver: false } war && (war.talk.Count == 0 || war.talk[^1].fK == guest.Id)
            && Opponents(war, guest.Clan).Find(static mate => mate.state == ClanMateState.Ready && Rival.IsOne(mate.id)) is { } mate)
            Add(war, wars.CardOf(mate.id), Faces[Random.Shared.Next(Faces.Length)]);
    });
}
