using System.Net;
using System.Net.Sockets;

namespace Vantorix.Server;

/// <summary>Where a request comes from.</summary>
/// <param name="Name">The IP address or, for IPv6, only the part that a whole household shares.</param>
/// <param name="IsThisMachine">
/// Whether it comes from this machine, either directly or through a reverse proxy that does not name its client.
/// </param>
/// <param name="IsFromProxyHeader">
/// Whether the address was taken from a proxy's header, which the client may have forged.
/// </param>
public readonly record struct Origin(string Name, bool IsThisMachine, bool IsFromProxyHeader = false)
{
    public static readonly Origin ThisMachine = new("here", IsThisMachine: true);

    const string ForwardedHeader = "X-Forwarded-For";

    /// <summary>With IPv6, a household has any number of addresses. They share these first bytes.</summary>
    const int HouseholdBytes = 8;

    public static Origin Of(HttpContext context)
    {
        IPAddress? address = context.Connection.RemoteIpAddress;
        bool isFromThisMachine = address == null || IPAddress.IsLoopback(address);
        if (!isFromThisMachine)
            return new(GetName(address!), IsThisMachine: false);
        // It may come from a reverse proxy, which appends the address that it has seen itself. The addresses before
        // that one are only claimed by the client.
        string[] forwardedAddresses = context.Request.Headers[ForwardedHeader].ToString().Split(',');
        return IPAddress.TryParse(forwardedAddresses[^1].Trim(), out IPAddress? forwarded)
            ? new(GetName(forwarded), IsThisMachine: false, IsFromProxyHeader: true)
            : ThisMachine;
    }

    public static string GetName(IPAddress address)
    {
        if (address.IsIPv4MappedToIPv6)
            address = address.MapToIPv4();
        return address.AddressFamily == AddressFamily.InterNetworkV6
            ? Convert.ToHexString(address.GetAddressBytes()[..HouseholdBytes])
            : address.ToString();
    }
}
