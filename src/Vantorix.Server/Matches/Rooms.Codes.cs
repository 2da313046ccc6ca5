using System.Text.Json;

namespace Vantorix.Server;

/// <summary>Rooms that are found by a code: what somebody hears before he enters, and why he may not.</summary>
sealed partial class Rooms
{
    const int MostRemembered = 2000;

    /// <summary>Names of rooms that are gone, the latest last. Whoever comes back and finds his room unknown takes the server for a new one.</summary>
    readonly Queue<string> gone = [];

    /// <summary>The terms are the room's own: no guest plays by what he thinks that a code means.</summary>
    void Tell(Visitor visitor, RoomWish wish)
    {
        Room? room = Named(wish);
        if (room is { HasRoom: true, Match: { } match })
            visitor.Send(JsonSerializer.Serialize(new RoomNews(RoomDoor.Seen, terms: match.Terms, values: room.Seats.FirstOrDefault()?.Values)));
        else
            Refuse(visitor, wish);
    }

    void Refuse(Visitor visitor, RoomWish wish) => visitor.Send(JsonSerializer.Serialize(new RoomNews(RoomDoor.Refused, code: (int)WhyNot(wish))));

    RoomRefusal WhyNot(RoomWish wish) => wish switch
    {
        { c: RoomDoor.Create } when Named(wish) != null => RoomRefusal.Taken,
        { c: RoomDoor.Join or RoomDoor.Look } when Named(wish) != null => RoomRefusal.Full,
        { c: RoomDoor.Join or RoomDoor.Look } when rooms.Exists(room => room.Name == wish.name) => RoomRefusal.OtherVersion,
        { c: RoomDoor.Join or RoomDoor.Look } when gone.Contains(wish.name) => RoomRefusal.UsedUp,
        { c: RoomDoor.Join or RoomDoor.Look } => RoomRefusal.Unknown,
        _ => RoomRefusal.Unsound,
    };

    void Close(Room room)
    {
        if (!rooms.Remove(room))
            return;
        gone.Enqueue(room.Name);
        if (gone.Count > MostRemembered)
            gone.Dequeue();
    }

    /// <summary>Somebody else can still come.</summary>
    public bool Awaits(string name) => rooms.Exists(room => room.Name == name && room.HasRoom);

    public bool IsOpen(string name) => rooms.Exists(room => room.Name == name);

    /// <summary>Where somebody waits for this one: for the match on which both have agreed, or for another one after that. He has to stake as much.</summary>
    public string? WhereAwaited(string guest, string host, string version, MatchTerms offer) => rooms.Find(room =>
        room is { HasRoom: true, Match: { Terms: { code: not "" } terms } match } && room.Version == version && room.SeatOf(host) != null
        && (match.HasFlown(guest) || match.Agreed.Contains(guest)) && (terms.bet == 0 || (terms.bet, terms.currency) == (offer.bet, offer.currency)))?.Name;

    /// <summary>If somebody still waits there alone.</summary>
    public void GiveUp(string name)
    {
        if (rooms.Find(room => room.Name == name) is { Seats.Count: 1, Match.KeepsSeats: false } room)
            Dismiss(room, room.Seats[0]);
    }

    /// <summary>Somebody made up follows an open invitation. False if nobody waits there for him, or for more than he would stake.</summary>
    public bool LetCome(string name, string rival, Func<string, MatchTerms, bool> dares)
    {
        if (rooms.Find(room => room.Name == name) is not { HasRoom: true, Size: LeastSeats, Match: { KeepsSeats: false } match, Seats: [var host] } || !dares(host.Id, match.Terms))
            return false;
        match.Guest = rival;
        return true;
    }

    /// <summary>For two who have agreed to meet. It waits for them as long as for somebody who was cut off.</summary>
    /// <param name="name">Where nobody else may ever find it; else it gets a code that can be read out.</param>
    /// <param name="guest">Somebody made up who has agreed.</param>
    /// <param name="players">Who may ask for the way once more.</param>
    public string OpenFor(MatchTerms terms, string version, string name = "", string guest = "", params string[] players)
    {
        string code = name;
        while (code == "" || IsOpen(code))
            code = RoomCodes.Draw(terms);
        Room opened = Open(code, new(RoomDoor.Create, code, version, terms.Form.Seats, terms: terms with { code = code }));
        (opened.Match!.Guest, opened.Match.Agreed) = (guest, players);
        turns.Later(Patience, () =>
        {
            if (opened.Seats.Count == 0)
                Close(opened);
        });
        return code;
    }
}
