"""The list of the pictures that ship inside the client. Modules enter theirs with `picture`; shipped.py writes them."""
PICTURES, SLICES = {}, {}


def picture(name, width, height, border=None, pivot=(), **values):
    """Registers a drawing under a name; `border` makes it stretch in the middle, `pivot` is said in parts of its size."""

    def register(draw):
        PICTURES[name] = (width, height, draw, values)
        if border:
            SLICES[name] = [*(border if isinstance(border, tuple) else [border] * 4), *pivot]
        return draw

    return register
