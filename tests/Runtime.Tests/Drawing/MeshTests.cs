/*
 * Checks that meshes and materials can be shared until a renderer asks for its own, and that
 * distant cars cost fewer triangles. Show puts a mesh on a new renderer; OwnMesh and OwnMaterial
 * then give that renderer an instance that may be changed without touching the others. Most tests
 * set up two holders of one thing, change it through one of them and look at the other.
 */
using Runtime.Drawing;

namespace Tests.Drawing;

public sealed class MeshTests : RuntimeTest
{
    /// <summary>
    /// Looked up again at each use, and the tests compare with it. So change only a Copy or what
    /// OwnMesh gives, never this mesh itself.
    /// </summary>
    static Mesh Bonnet => Assets.Find<Mesh>("Models/Cars/Strut#Bonnet")!;

    [Fact]
    public void Recomputing_the_normals_of_an_undented_part_changes_next_to_nothing()
    {
        var mesh = Bonnet.Copy();
        mesh.RecomputeNormals();
        // Vertices are compared by index, so recomputing must keep their number and order.
        for (int i = 0; i < mesh.Vertices.Length; i++)
            Assert.True(Maths.Angle(Bonnet.Vertices[i].Normal, mesh.Vertices[i].Normal) < 30, $"vertex {i}");
    }

    [Fact]
    public void A_dent_stays_with_its_owner_and_moves_the_bounds()
    {
        var (dented, other) = (Show(Bonnet), Show(Bonnet));
        float height = other.Bounds.Max.Y;
        var mesh = dented.OwnMesh()!;
        for (int i = 0; i < mesh.Vertices.Length; i++) mesh.Vertices[i].Position.Y += 1;
        // Writing into the vertex array alone tells nobody; this call comes after the last write
        // and before the bounds are read.
        mesh.Changed();
        Assert.Equal(height + 1, dented.Bounds.Max.Y, 0.001f);
        Assert.Equal(height, other.Bounds.Max.Y, 0.001f);
        // Asking again gives the same mesh. Another copy here would lose track of the dents made
        // through the first.
        Assert.Same(mesh, dented.OwnMesh());
    }

    [Fact]
    public void The_copy_of_a_dented_part_gets_no_further_dents()
    {
        var part = Show(Bonnet);
        var dented = part.OwnMesh()!;
        dented.Vertices[0].Position.Y = 7;
        var copy = SceneObject.Instantiate(part);
        // The copy was made while the height was 7. If both shared their vertices, it would now
        // show 9 too.
        dented.Vertices[0].Position.Y = 9;
        Assert.Equal(7, copy.Mesh!.Vertices[0].Position.Y);
        Assert.Same(dented, part.Mesh);
    }

    [Fact]
    public void Far_away_a_car_is_drawn_with_far_fewer_triangles()
    {
        GameWindow.OpenBlank();
        SceneObject.Create("Camera").Add<Camera>();
        var car = Show(Assets.Find<Mesh>("Models/Cars/Strut#Body")!);
        car.CastsShadow = false;
        int near = TrianglesAt(5), far = TrianglesAt(200);
        // The lower limit keeps a car that isn't drawn at all from passing. With 3000 triangles
        // nearby, for example, 100 to 1500 are accepted far away.
        Assert.InRange(far, 100, near / 2);
        GameWindow.Close();

        int TrianglesAt(float distance)
        {
            car.Transform.Position = new(0, 0, distance);
            Pass(0.02);
            return Picture.Triangles;
        }
    }

    [Fact]
    public void An_own_material_is_never_one_that_others_share()
    {
        var (one, other) = (Show(Bonnet), Show(Bonnet));
        one.OwnMaterial();
        // The material that the line before made is replaced by a shared one. OwnMaterial has to
        // notice this and copy again, or the black would reach the other part too.
        one.Material = other.Material = new() { BaseColor = Color.White };
        one.OwnMaterial().BaseColor = Color.Black;
        Assert.Equal(Color.White, other.Material.BaseColor);
        Assert.Same(one.Material, one.OwnMaterial());
    }

    static MeshRenderer Show(Mesh mesh)
    {
        var shown = SceneObject.Create("Part").Add<MeshRenderer>();
        shown.Mesh = mesh;
        return shown;
    }
}
