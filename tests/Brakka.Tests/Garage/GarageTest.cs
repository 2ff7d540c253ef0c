/*
 * Gives garage tests a started game and short ways to its cars, parts and slots. Complaints are
 * cleared after Start, so a test that asserts there are none answers only for what it did itself.
 */
using System.Numerics;
using Brakka.Garage;
using Brakka.World;

namespace Tests.Garage;

/// <summary>The real catalogue, shop and profile, and a garage that a test fills.</summary>
public abstract class GarageTest : StorageTest
{
    protected GarageTest()
    {
        Start();
        Complaints.Clear();
    }

    protected static GarageModule Garage => GarageModule.Instance!;
    /// <summary>
    /// The first use adds the slot, later ones find it again.
    /// </summary>
    protected static CarSlot Crumb => Garage.GetCarSlot("CRUMB") ?? Garage.AddCarSlot(Car("CRUMB"));

    protected static BrakkaCar Car(string id) => CarManager.Instance.GetCar(id)!;
    /// <summary>
    /// The "!" checks nothing: an unknown id comes back as null.
    /// </summary>
    protected static Modification Part(string id) => GarageManager.Instance.GetModificationTemplate(id)!;

    protected static string Ids(IEnumerable<Modification> modifications) => string.Join(' ', modifications.Select(modification => modification.Id));

    protected static BrakkaCar NewCar(string id)
    {
        var car = SceneObject.Instantiate(Car(id), new(0, 50, 0), Quaternion.Identity);
        car.AutoSpawn = false;
        return car;
    }
}
